import { configure } from '@testing-library/vue'
import { afterEach, beforeEach, vi } from 'vitest'
import { closePortal } from './openScreen'
import { startProvider } from './provider'

// Screens load their own code, which takes its time on a busy machine.
configure({ asyncUtilTimeout: 30_000 })

// What jsdom lacks of a browser.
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
// Charts are laid out as ever, on a canvas that takes every stroke and shows none.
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
  // The diagnostics of every request would bury a test's own output.
  vi.spyOn(console, 'info').mockImplementation(() => undefined)
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
})

afterEach(closePortal)
