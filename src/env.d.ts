/// <reference types="vite/client" />

interface Window {
  /** The DOM utility. `public/restart.js` also checks for it, to find out whether the portal's script has run. */
  dom: typeof import('./core/widgets/dom').dom
  /** The session-replay script, if the deployment has one. */
  OpenReplay?: { setUserID: (id: string) => void }
}

/** For tools that can't read `.vue` files, such as the linter. */
declare module '*.vue' {
  import type { Component } from 'vue'
  const component: Component
  export default component
}
