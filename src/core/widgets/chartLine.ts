export interface ChartLine {
  label: string
  values: number[]
  colour: string
}
