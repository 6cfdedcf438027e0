// Sends the result of the sign-in from the identity provider's pop-up to the portal.
document.querySelectorAll('[data-message]').forEach(button => {
  button.addEventListener('click', () => {
    window.opener?.postMessage(JSON.parse(button.dataset.message), document.body.dataset.origin)
    // Close the pop-up after the click: a browser test may still be waiting for the click to finish.
    setTimeout(() => window.close(), 100)
  })
})
