// Stands in for reCAPTCHA, which the password reset and the older screens use: shows a checkbox.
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

// Like reCAPTCHA, render all `.g-recaptcha` elements, unless this script was loaded with `render=explicit`.
if (!document.currentScript?.src.includes('render=explicit')) {
  document.querySelectorAll('.g-recaptcha').forEach(element => window.grecaptcha.render(element))
}
