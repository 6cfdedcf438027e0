import { expect, it } from 'vitest'
import { licenseTypesOf } from './licenseOffer'

it.each([
  ['litespeed', '7', 'Fast LITESPEED LiteSpeed 8', 'Fast LiteSpeed 8'],
  ['directadmin', '7', 'DirectAdmin Lite', 'Lite'],
  ['parallels', '7', 'Plesk v12 Host', 'Host'],
  ['cpanel', '10682', 'Cloud Panel', 'Cloud Panel Server'],
  ['cpanel', '10683', 'cloud Panel', 'Panel VPS'],
  ['softaculous', '5006', 'Installer', 'Installer Server (External)'],
  ['softaculous', '7', 'Installer', 'Installer (External)'],
  ['other', '7', 'Cloud Thing', 'Cloud Thing'],
])('a package of the kind %s (%s, "%s") is called "%s"', (tag, id, name, expected) => {
  const types = licenseTypesOf({
    currencySymbol: '$',
    packageCosts: { [id]: '12.50' },
    serviceTypes: {
      [id]: { services_name: name, services_category: 3 },
      99: { services_name: 'Of no kind', services_category: 4 },
    },
    serviceCategories: { 3: { category_tag: tag, category_name: 'Panel' } },
  })
  expect(types).toEqual([{ tag, name: 'Panel', packages: [{ id, name: expected, cost: 12.5 }] }])
})
