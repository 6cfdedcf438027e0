import type { Bays, ServerOptions } from '@/views/servers/configuration'
import type { ReadyOffer } from '@/views/servers/readyOffer'
import type { Sent } from '../provider'

const part = (name: string, monthly_price: number | string) => ({ name, monthly_price })
const drive = (name: string, monthly_price: number | string, drive_type: 'lff' | 'sff' | 'nve') => ({
  ...part(name, monthly_price),
  drive_type,
})

const drives = {
  1: drive('4 TB HDD', '10.00', 'lff'),
  2: drive('1 TB SSD', '12.00', 'sff'),
  3: drive('2 TB NVMe', 25, 'nve'),
}

/** Drive bays by processor id. If the numbers of 3.5" and 2.5" bays are equal, both sizes share the same bays. */
export const chassis: Record<number, Bays | undefined> = {
  12: { lff: 4, sff: 4, nve: 1 },
  15: { lff: 2, sff: 8, nve: 2 },
  18: { lff: 0, sff: 2, nve: 2 },
}

/** The parts of dedicated servers. Some prices are strings, as the provider sends them. */
export const serverOffer = (cpu: number): Sent<ServerOptions> => ({
  cpu,
  cpu_li: [
    { id: 12, name: 'Xeon E-2388G, 8 cores', ...chassis[12] },
    { id: 15, name: 'EPYC 7443P, 24 cores', ...chassis[15] },
    // Has no bay counts: only the provider knows which drives fit.
    { id: 18, name: 'Ryzen 9 7950X, 16 cores' },
  ],
  config_li: {
    cpu_li: {
      12: part('Xeon E-2388G, 8 cores', '89.00'),
      15: part('EPYC 7443P, 24 cores', 199),
      18: part('Ryzen 9 7950X, 16 cores', '149.00'),
    },
    memory_li: {
      12: { 1: part('32 GB', 0), 2: part('64 GB', '20.00') },
      15: { 3: part('128 GB', 0), 4: part('256 GB', '90.00') },
      18: { 2: part('64 GB', 0), 3: part('128 GB', 45) },
    },
    hd_li: { 12: drives, 15: drives, 18: drives },
    bandwidth_li: { 1: part('10 TB at 1 Gbit/s', 0), 2: part('100 TB at 10 Gbit/s', '150.00') },
    ips_li: { 1: part('1 address', 0), 2: part('5 addresses', '10.00') },
    os_li: { 1: part('Debian 12', 0), 2: part('Ubuntu 24.04', 0), 3: part('Windows Server 2022', '30.00') },
    cp_li: { 1: part('No control panel', 0), 2: part('cPanel', '45.00') },
    raid_li: { 1: part('No RAID', 0), 2: part('RAID 1', 0), 3: part('RAID 10 with a controller', '15.00') },
  },
  form_values: {
    cpu,
    hd: 2,
    memory: { 12: 1, 15: 3 }[cpu] ?? 2,
    bandwidth: 1,
    ips: 1,
    os: 1,
    cp: 1,
    raid: 1,
  },
  asset_servers: [
    { id: 17, name: 'Xeon E-2236, 64 GB, 2 × 1 TB SSD', price: '99.00' },
    { id: 19, name: 'Xeon D-1541, 32 GB, 1 TB SSD (the last one)', price: 49 },
    { id: 21, name: 'EPYC 7302P, 128 GB, 4 × 2 TB NVMe', price: 229 },
  ],
  buy_it_servers: [{ coupon: 'WINTER', name: 'Xeon E-2388G, 32 GB, 1 TB SSD', price: '69.00' }],
  cust_discount: 5,
})

const options = (first: string, second: string, price: number | string) => [
  { id: 1, name: first, price: 0 },
  { id: 2, name: second, price },
]

/** The options for a preconfigured server. */
export const readyOptions = {
  bandwidth: options('10 TB', '100 TB', '150.00'),
  cp: options('No control panel', 'cPanel', 45),
  ips: options('1 address', '5 addresses', '10.00'),
  os: options('Debian 12', 'Windows Server 2022', '30.00'),
  raid: [],
  regions: [
    { region_id: 1, name: 'New Jersey' },
    { region_id: 2, name: 'Amsterdam' },
  ],
} satisfies Sent<ReadyOffer>
