import { expect, it } from 'vitest'
import { readAs } from '@/core/api/readAs'
import { priceOf, serverOptions, usedBays, type Bay } from './configuration'

it.each<[string, Bay[], [number, number, number], [number, number, number]]>([
  ['share the bays if there are as many of each size', ['lff', 'sff', 'lff', 'nve'], [4, 4, 2], [3, 3, 1]],
  ['need bays of their own size otherwise', ['lff', 'sff', 'sff'], [2, 8, 0], [1, 2, 0]],
])('drives %s', (_, drives, [lff, sff, nve], expected) => {
  expect(Object.values(usedBays(drives, { lff, sff, nve }))).toEqual(expected)
})

const part = (monthly_price: number | string | null) => ({ name: 'A part', monthly_price })
const options = readAs(serverOptions, {
  cpu: 12,
  cpu_li: { 12: { name: 'A processor' } },
  config_li: {
    cpu_li: { 12: part(100) },
    bandwidth_li: { 1: part('10.00'), 2: part(null) },
    ips_li: { 1: part(5) },
    raid_li: { 0: part(1000) },
    memory_li: { 12: { 3: part('20.00') }, 13: { 3: part(999) } },
    hd_li: { 12: { 7: { ...part('25.00'), drive_type: 'sff' }, 9: { name: 'NVMe', drive_type: 'nve' } } },
  },
  cust_discount: '10',
})

it.each<[string, Record<string, number>, number[], number]>([
  ['the processor alone', {}, [], 100],
  ['the memory of the chosen processor', { memory: 3 }, [], 120],
  ['prices that are sent as strings', { bandwidth: 1, ips: 1 }, [], 115],
  ['neither a part with the id 0 nor an unknown one', { raid: 0, os: 5 }, [], 100],
  ['a drive as often as it was chosen', {}, [7, 7, 8], 150],
])('the total includes %s', (_, chosen, drives, expected) => {
  expect(priceOf(options, chosen, drives)).toEqual({
    unpriced: [],
    total: expected,
    discount: expected / 10,
    net: expected * 0.9,
  })
})

it('lists the parts that have no price', () => {
  expect(priceOf(options, { bandwidth: 2 }, [9, 9]).unpriced).toEqual(['A part', 'NVMe'])
  expect(priceOf({ ...options, cpu: 15 }, {}, []).unpriced).toEqual(['15'])
})
