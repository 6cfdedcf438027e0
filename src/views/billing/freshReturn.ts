import { onBeforeUnmount, onMounted } from 'vue'

const reload = ({ persisted }: PageTransitionEvent) => {
  if (persisted) location.reload()
}

/** Coming Back from a payment, a browser may show the page as he kept it: with debts that are paid by now. */
export function useFreshReturn() {
  onMounted(() => addEventListener('pageshow', reload))
  onBeforeUnmount(() => removeEventListener('pageshow', reload))
}
