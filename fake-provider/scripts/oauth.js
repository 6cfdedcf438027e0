// The identity provider's page tells the portal how its sign-in has ended.
document.querySelectorAll('[data-message]').forEach(button => {
  button.addEventListener('click', () => {
    window.opener?.postMessage(JSON.parse(button.dataset.message), document.body.dataset.origin)
    // Not within the click, whose end a tool may wait for.
    setTimeout(() => window.close(), 100)
  })
})
