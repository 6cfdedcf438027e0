/// <reference types="vite/client" />

interface Window {
  /** The page's DOM utility. */
  dom: typeof import('./core/widgets/dom').dom
  /** The session-replay tag, when the deployment loads one. */
  OpenReplay?: { setUserID: (id: string) => void }
}

/** For tools that don't read components themselves. */
declare module '*.vue' {
  import type { Component } from 'vue'
  const component: Component
  export default component
}
