const colours: Record<string, 'success' | 'warning' | 'danger' | undefined> = {
  active: 'success',
  pending: 'warning',
  expired: 'danger',
  canceled: 'danger',
}

/** The style kit's colour of a service's status; the rarer statuses have none. */
export const statusColour = (status: string) => colours[status]
