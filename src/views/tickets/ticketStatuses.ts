/** Icons and colours of the known statuses. Other statuses have neither. */
export const ticketStatuses: Record<string, { icon: string; badge: string } | undefined> = {
  Open: { icon: 'far fa-envelope-open text-success', badge: 'badge bg-success' },
  'On Hold': { icon: 'fas fa-pause text-warning', badge: 'badge bg-warning' },
  Closed: { icon: 'far fa-envelope text-danger', badge: 'badge bg-danger' },
  'In Progress': { icon: 'fas fa-hourglass-half text-secondary', badge: 'badge bg-secondary' },
}

const hitColours: Record<number, string | undefined> = {
  4: 'bg-primary',
  5: 'bg-warning',
  6: 'bg-danger',
  7: 'bg-success',
}

/** Returns the colour of a search hit. Its status is a number instead of a title. */
export const hitColour = (ticketstatusid: number) => hitColours[ticketstatusid]
