// Stands in for the captcha service of the password reset and of the older screens: a box to tick.
const widgets = []

window.grecaptcha = {
  ready: work => work(),
  render(target, { callback } = {}) {
    const container = typeof target === 'string' ? document.getElementById(target) : target
    container.innerHTML = `<label class="border rounded p-3 d-inline-flex gap-2">
      <input type="checkbox"> I'm not a robot</label>`
    const box = container.querySelector('input')
    box.addEventListener('change', () => callback?.(box.checked ? 'solved' : ''))
    return widgets.push(box) - 1
  },
  getResponse: (id = 0) => (widgets[id]?.checked ? 'solved' : ''),
  reset(id = 0) {
    if (widgets[id]) widgets[id].checked = false
  },
}

// Widgets of the class are drawn by themselves, unless the page asks to draw each one.
if (!document.currentScript?.src.includes('render=explicit')) {
  document.querySelectorAll('.g-recaptcha').forEach(element => window.grecaptcha.render(element))
}
