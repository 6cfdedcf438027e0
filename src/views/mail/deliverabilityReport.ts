type Count = number | string

/** How much of a relay's mail came back. */
export interface DeliverabilityReport {
  /** What the rows are: senders or domains. */
  col1: string
  header: string
  percent: Count
  stat: { bounced: Count; delivered: Count }
  table_data: [name: string, bounces: Count, delivered: Count, bouncePercent: Count][]
}
