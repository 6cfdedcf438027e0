// Stands in for the live chat's script: shows a button in the corner of the page.
const chat = document.createElement('button')
chat.type = 'button'
chat.id = 'live-chat'
chat.textContent = 'Chat'
chat.className = 'btn btn-dark position-fixed bottom-0 end-0 m-3 opacity-75 printer-hidden'
document.body.append(chat)
