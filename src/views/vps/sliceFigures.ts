import { maybe, must, type Read } from '@/core/api/readAs'

/** What another number of slices costs; a slice's disk and memory are in GB. */
export const sliceFigures = {
  /** The months that an invoice is for. */
  frequency: 1,
  max_slices: 16,
  prorated_slice_cost: must(0),
  slice_cost: must(0),
  slice_hd: maybe(0),
  slice_ram: maybe(0),
  vps_cost: must(0),
  vps_slices: must(0),
}

export const coresOf = (slices: number) => Math.max(1, Math.ceil((slices - 2) / 2 + 1))

/** What so many slices hold, if that is known of one. */
export const gigabytes = (ofOne: number | undefined, slices: number) =>
  ofOne === undefined ? '' : `${ofOne * slices} GB`

/** What a server of so many slices holds and costs. */
export function sliceChange(figures: Read<typeof sliceFigures>, slices: number) {
  const added = slices - figures.vps_slices
  const fees = figures.slice_cost * Math.max(figures.frequency, 1) * added
  const money = (amount: number) => amount.toFixed(2)
  return {
    cores: coresOf(slices),
    memory: gigabytes(figures.slice_ram, slices),
    disk: gigabytes(figures.slice_hd, slices),
    // A smaller server is no refund.
    immediateCost: money(Math.max(figures.prorated_slice_cost * added, 0)),
    additionalFees: money(fees),
    updatedVpsCost: money(figures.vps_cost + fees),
  }
}
