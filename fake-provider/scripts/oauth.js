// The identity provider's page tells the portal how its sign-in has ended.
document.querySelectorAll('[data-message]').forEach(button => {
  button.addEventListener('click', () => {
    window.opener?.postMessage(JSON.parse(button.dataset.message), document.body.dataset.origin)
    window.close()
  })
})
