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
])('renames the %s package %s from "%s" to "%s"', (tag, id, name, expected) => {
  const offer = readAnswer(licenseOffer, {
    packageCosts: { [id]: '12.50' },
    serviceTypes: { [id]: { services_name: name, services_category: 3 } },
    serviceCategories: { 3: { category_tag: tag, category_name: 'Panel' } },
  })
  expect(licenseTypesOf(offer)).toEqual([
    { tag, name: 'Panel', packages: [{ id, name: expected, cost: 12.5 }] },
  ])
})

it('offers every package in the price list, whatever else the provider leaves out', () => {
  const offer = readAnswer(licenseOffer, {
    packageCosts: { 1: 5, 2: null, 3: 7, 4: 8 },
    serviceTypes: {
      1: { services_name: 'Tagged with nothing', services_category: 3 },
      2: { services_name: 'Without a price', services_category: 4 },
      3: { services_name: 'Of an unknown category', services_category: 9 },
      4: { services_name: 'Of no category' },
      5: { services_name: 'Not on sale', services_category: 3 },
    },
    serviceCategories: { 3: { category_tag: '' }, 4: { category_tag: null, category_name: 'Panel' } },
  })
  expect(licenseTypesOf(offer)).toEqual([
    { tag: '3', name: '', packages: [{ id: '1', name: 'Tagged with nothing', cost: 5 }] },
    { tag: '4', name: 'Panel', packages: [{ id: '2', name: 'Without a price', cost: undefined }] },
    { tag: '9', name: '', packages: [{ id: '3', name: 'Of an unknown category', cost: 7 }] },
    { tag: 'other', name: '', packages: [{ id: '4', name: 'Of no category', cost: 8 }] },
  ])
})

it('merges categories with the same tag, and names them if the provider does not', () => {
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
