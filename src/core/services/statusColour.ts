const colours: Record<string, 'success' | 'warning' | 'danger' | undefined> = {
  active: 'success',
  pending: 'warning',
  expired: 'danger',
  canceled: 'danger',
}

/** Returns Bootstrap's name for the colour of a status. Rare statuses have none. */
export const statusColour = (status: string) => colours[status]
