import { fetchInTime } from '@/core/api/fetchInTime'
import { fadeIn, fadeOut } from './fade'
import { attachRequirements, type RequirementOptions } from './passwordRequirements'

/** A set of elements, and the widgets that can be applied to them. */
class Selection {
  constructor(readonly elements: HTMLElement[]) {}

  /** Adds the checklist of requirements to new-password inputs. */
  passwordRequirements(options: Partial<RequirementOptions> = {}) {
    for (const element of this.elements) {
      if (element instanceof HTMLInputElement) attachRequirements(element, options)
    }
    return this
  }

  fadeIn = (time = 300) => Promise.all(this.elements.map(element => fadeIn(element, time)))
  fadeOut = (time = 300) => Promise.all(this.elements.map(element => fadeOut(element, time)))
}

/** A small DOM utility, also available as `window.dom`. */
export const dom = {
  select: (target: string | HTMLElement) =>
    new Selection(
      typeof target === 'string' ? [...document.querySelectorAll<HTMLElement>(target)] : [target],
    ),

  /** Posts fields like an HTML form, without the headers that identify the session. */
  postForm: (address: string, fields: Record<string, string>) =>
    fetchInTime(address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
      body: Object.entries(fields)
        .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
        .join('&'),
    }),
}
