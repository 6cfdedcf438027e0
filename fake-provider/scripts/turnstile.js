// Stands in for Turnstile, the captcha of the sign-in screen: shows a checkbox.
window.turnstile = {
  render(target, { callback } = {}) {
    const container = typeof target === 'string' ? document.querySelector(target) : target
    const id = `turnstile-${document.querySelectorAll('.turnstile-stand-in').length}`
    container.innerHTML = `<label class="turnstile-stand-in border rounded p-3 d-inline-flex gap-2">
      <input type="checkbox" id="${id}"> I am human</label>`
    container.querySelector('input').addEventListener('change', () => callback?.(this.getResponse(id)))
    return id
  },
  getResponse: id => (document.getElementById(id)?.checked ? 'solved' : ''),
  reset(id) {
    const box = document.getElementById(id)
    if (box) box.checked = false
  },
  remove(id) {
    document.getElementById(id)?.closest('.turnstile-stand-in')?.remove()
  },
}
