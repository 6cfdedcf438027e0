import { maybe, must, type Read } from '@/core/api/readAs'

/** The provider's figures for changing the number of slices. Disk and memory are in GB per slice. */
export const sliceFigures = {
  /** The billing period in months. */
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

/** Returns the total size of the slices, such as "40 GB", or an empty text if the size of one is unknown. */
export const gigabytes = (ofOne: number | undefined, slices: number) =>
  ofOne === undefined ? '' : `${ofOne * slices} GB`

/** Returns the resources and costs of the server after a change to this number of slices. */
export function sliceChange(figures: Read<typeof sliceFigures>, slices: number) {
  const added = slices - figures.vps_slices
  const fees = figures.slice_cost * Math.max(figures.frequency, 1) * added
  const money = (amount: number) => amount.toFixed(2)
  return {
    cores: coresOf(slices),
    memory: gigabytes(figures.slice_ram, slices),
    disk: gigabytes(figures.slice_hd, slices),
    // There is no refund for a smaller server.
    immediateCost: money(Math.max(figures.prorated_slice_cost * added, 0)),
    additionalFees: money(fees),
    updatedVpsCost: money(figures.vps_cost + fees),
  }
}
