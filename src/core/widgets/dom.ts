import { fetchInTime } from '@/core/api/fetchInTime'
import { fadeIn, fadeOut } from './fade'
import { attachRequirements, type RequirementOptions } from './passwordRequirements'

/** A selection of elements, with the widgets that can be applied to it. */
class Selection {
  constructor(readonly elements: HTMLElement[]) {}

  /** Gives new-password inputs their checklist. */
  passwordRequirements(options: Partial<RequirementOptions> = {}) {
    for (const element of this.elements) {
      if (element instanceof HTMLInputElement) attachRequirements(element, options)
    }
    return this
  }

  fadeIn = (time = 300) => Promise.all(this.elements.map(element => fadeIn(element, time)))
  fadeOut = (time = 300) => Promise.all(this.elements.map(element => fadeOut(element, time)))
}

/** The page's small DOM utility; start-up publishes it as `window.dom`. */
export const dom = {
  select: (target: string | HTMLElement) =>
    new Selection(
      typeof target === 'string' ? [...document.querySelectorAll<HTMLElement>(target)] : [target],
    ),

  /** Sends fields as an HTML form does. Such a request belongs to no session. */
  postForm: (address: string, fields: Record<string, string>) =>
    fetchInTime(address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
      body: Object.entries(fields)
        .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
        .join('&'),
    }),
}
