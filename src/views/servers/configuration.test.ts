import { expect, it } from 'vitest'
import { priceOf, usedBays, type Bay, type Configuration, type ServerOptions } from './configuration'

it.each<[string, Bay[], [number, number, number], [number, number, number]]>([
  ['share their bays where there are as many of each', ['lff', 'sff', 'lff', 'nve'], [4, 4, 2], [3, 3, 1]],
  ['have their own where there are not', ['lff', 'sff', 'sff'], [2, 8, 0], [1, 2, 0]],
])('drives %s', (_, drives, [lff, sff, nve], expected) => {
  expect(Object.values(usedBays(drives, { lff, sff, nve }))).toEqual(expected)
})

const part = (monthly_price: number | string) => ({ name: 'A part', monthly_price })
const options: ServerOptions = {
  cpu: 12,
  cpu_li: [],
  config_li: {
    cpu_li: { 12: part(100) },
    bandwidth_li: { 1: part('10.00') },
    ips_li: { 1: part(5) },
    os_li: {},
    cp_li: {},
    raid_li: { 0: part(1000) },
    memory_li: { 12: { 3: part('20.00') }, 13: { 3: part(999) } },
    hd_li: { 12: { 7: { ...part('25.00'), drive_type: 'sff' } } },
  },
  form_values: {},
  cust_discount: '10',
}
const configuration = (changes: Partial<Configuration> = {}): Configuration => ({
  cpu: 12,
  chosen: {},
  drives: [],
  ...changes,
})

it.each<[string, Partial<Configuration>, number]>([
  ['the processor alone', {}, 100],
  ['the memory of the chosen processor', { chosen: { memory: '3' } }, 120],
  ['prices that come as texts', { chosen: { bandwidth: 1, ips: '1' } }, 115],
  ['no part with the id 0, and none that is unknown', { chosen: { raid: '0', os: 5 } }, 100],
  ['a drive as often as it is there', { drives: [7, 7, 8] }, 150],
])('counts %s', (_, changes, expected) => {
  const { total, discount, net } = priceOf(options, configuration(changes))
  expect([total, discount, net]).toEqual([expected, expected / 10, expected * 0.9])
})
