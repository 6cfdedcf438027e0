/** Returns links that share a customer's affiliate link on social networks. */
export function shareLinks(address: string) {
  const link = encodeURIComponent(address)
  return [
    {
      name: 'Facebook',
      icon: 'fab fa-facebook',
      address: `https://www.facebook.com/sharer/sharer.php?u=${link}`,
    },
    { name: 'X', icon: 'fab fa-x-twitter', address: `https://twitter.com/intent/tweet?url=${link}` },
    {
      name: 'LinkedIn',
      icon: 'fab fa-linkedin',
      address: `https://www.linkedin.com/sharing/share-offsite/?url=${link}`,
    },
    { name: 'WhatsApp', icon: 'fab fa-whatsapp', address: `https://wa.me/?text=${link}` },
  ]
}
