import { configure } from '@testing-library/vue'
import { afterEach, beforeEach, vi } from 'vitest'
import { closePortal } from './openScreen'
import { startProvider } from './provider'

// Screens are loaded lazily, which can take a while on a busy machine.
configure({ asyncUtilTimeout: 30_000 })

// Browser APIs that jsdom lacks.
HTMLDialogElement.prototype.showModal = function () {
  this.open = true
}
HTMLDialogElement.prototype.close = function () {
  this.open = false
}
Element.prototype.scrollIntoView = () => undefined
Object.assign(window, { CSS: { supports: () => true } })
window.scrollTo = () => undefined
window.ResizeObserver = class {
  observe = () => undefined
  unobserve = () => undefined
  disconnect = () => undefined
}
// Charts need a canvas context. This one accepts every call and draws nothing.
HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement) {
  return new Proxy({}, { get: (_, name) => (name === 'canvas' ? this : () => ({ width: 0 })) })
} as unknown as typeof HTMLCanvasElement.prototype.getContext
window.matchMedia = (query: string) =>
  Object.assign(new EventTarget(), { matches: false, media: query }) as unknown as MediaQueryList

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  for (const cookie of document.cookie.split('; '))
    document.cookie = `${cookie.split('=')[0]}=; path=/; max-age=0`
  startProvider()
  // The log lines of every request would bury the test's own output.
  vi.spyOn(console, 'info').mockImplementation(() => undefined)
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
})

afterEach(closePortal)
