export interface ChartSlice {
  label: string
  value: number
  colour: string
}
