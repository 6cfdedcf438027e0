import { useAlertStore } from '@/core/stores/alertStore'

/** A part of the portal itself did not arrive: the connection is gone, or a newer release has taken its place. */
export const tellLoadFailure = () =>
  useAlertStore().error('This page could not be loaded. Please check your connection, then reload the page.')
