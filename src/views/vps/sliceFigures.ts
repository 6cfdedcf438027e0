/** The provider writes numbers as such or as texts. */
type Amount = number | string

/** What another number of slices costs; a slice's disk and memory are in GB. */
export interface SliceFigures {
  frequency: Amount
  max_slices: Amount
  min_slices: Amount
  prorated_slice_cost: Amount
  slice_cost: Amount
  slice_hd: Amount
  slice_ram: Amount
  vps_cost: Amount
  vps_slices: Amount
}

export const coresOf = (slices: number) => Math.max(1, Math.ceil((slices - 2) / 2 + 1))

/** What a server of so many slices holds and costs. */
export function sliceChange(figures: SliceFigures, slices: number) {
  const added = slices - Number(figures.vps_slices)
  const fees = Number(figures.slice_cost) * added
  const money = (amount: number) => amount.toFixed(2)
  return {
    cores: coresOf(slices),
    memory: `${Number(figures.slice_ram) * slices} GB`,
    disk: `${Number(figures.slice_hd) * slices} GB`,
    // A smaller server is no refund.
    immediateCost: money(Math.max(Number(figures.prorated_slice_cost) * added, 0)),
    additionalFees: money(fees),
    updatedVpsCost: money(Number(figures.vps_cost) + fees),
  }
}
