import { expect, it } from 'vitest'
import { readAnswer } from '@/core/api/readAs'
import { licenseOffer, licenseTypesOf } from './licenseOffer'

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
  const offer = readAnswer(licenseOffer, {
    packageCosts: { [id]: '12.50', 8: null, 98: '' },
    serviceTypes: {
      [id]: { services_name: name, services_category: 3 },
      98: { services_name: 'Without a price', services_category: 3 },
      99: { services_name: 'Of no kind', services_category: 4 },
    },
    serviceCategories: { 3: { category_tag: tag, category_name: 'Panel' } },
  })
  expect(licenseTypesOf(offer)).toEqual([
    { tag, name: 'Panel', packages: [{ id, name: expected, cost: 12.5 }] },
  ])
})

it('two categories of one tag are one kind, which has a name also where the provider sends none', () => {
  const offer = readAnswer(licenseOffer, {
    packageCosts: { 1: 5, 2: 6 },
    serviceTypes: {
      1: { services_name: 'A', services_category: 3 },
      2: { services_name: 'B', services_category: 4 },
    },
    serviceCategories: { 3: { category_tag: 'litespeed' }, 4: { category_tag: 'litespeed' } },
  })
  expect(licenseTypesOf(offer)).toMatchObject([{ name: 'LiteSpeed', packages: [{ id: '1' }, { id: '2' }] }])
})
