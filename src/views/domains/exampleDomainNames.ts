/** Example names for the placeholder of the search field. */
export const exampleDomainNames = `
  your-company.com your-blog.online your-club.us your-network.net your-cafe.com.au
  your-business.biz your-present.gift your-label.fashion your-store.shop
  your-company.com your-journal.online your-team.us your-network.net your-bakery.com.au
  your-business.biz your-surprise.gift your-label.fashion your-market.shop
  your-company.com your-story.online your-club.us your-cloud.net your-cafe.com.au
  your-workshop.biz your-present.gift your-style.fashion your-store.shop
  your-company.com
`
  .trim()
  .split(/\s+/)
