// Stands in for PayPal's checkout script: shows a button for each possible outcome.
window.paypal = {
  Buttons: ({ createOrder, onApprove, onError }) => ({
    render(container) {
      const button = (text, press) => {
        const element = Object.assign(document.createElement('button'), {
          type: 'button',
          textContent: text,
          className: 'btn btn-warning w-100 mb-2',
        })
        element.addEventListener('click', () => press().catch(onError))
        container.append(element)
      }
      const restart = () => container.append('Declined. Please approve with another card or account.')
      button('PayPal: approve', async () => onApprove({ orderID: await createOrder() }, { restart }))
      button('PayPal: decline', async () =>
        onApprove({ orderID: `${await createOrder()}-declined` }, { restart }),
      )
      button('PayPal: cancel', createOrder)
    },
  }),
}
