import { computed, ref, watch } from 'vue'
import { panelAddress } from '@/core/api/addresses'
import { fetchInTime } from '@/core/api/fetchInTime'
import { maybe, readAs, readBy, type Read } from '@/core/api/readAs'

/** The panel's response about a coupon. `applies` is present only if the coupon is valid, whatever its value. */
export const couponInfo = {
  applies: readBy(value => value !== undefined),
  onetime: 1,
  type: 0,
  amount: maybe(0),
}
export type CouponInfo = Read<typeof couponInfo>

const queryOf = (module: string, coupon: string) =>
  `?module=${encodeURIComponent(module)}&coupon=${encodeURIComponent(coupon)}`

/** Looks up a coupon while the customer types it. This is only a preview: the provider validates the order itself. */
export function useCoupon(module: string, entered: () => string) {
  const coupon = () => entered().trim()
  const answered = ref<{ code: string; info: CouponInfo }>()
  /** Undefined if the last response was for another coupon. */
  const info = computed(() => (answered.value?.code === coupon() ? answered.value.info : undefined))
  /** The URL of an image from the panel that shows whether the coupon is valid. */
  const image = ref('')

  async function load(code: string) {
    try {
      const response = await fetchInTime(panelAddress('ajax', 'coupon_info.php') + queryOf(module, code))
      if (!response.ok) throw new Error(`HTTP error ${response.status}`)
      const info = readAs(couponInfo, await response.json())
      if (code === coupon()) answered.value = { code, info }
    } catch (error) {
      console.error('Failed to load coupon info:', error)
    }
  }

  function check(code: string) {
    image.value = panelAddress('validate_coupon.php') + queryOf(module, code)
    void load(code)
  }
  // Debounce the lookup, so that the panel gets the whole code and not every keystroke.
  watch(coupon, (code, _, onCleanup) => {
    const timer = setTimeout(check, 400, code)
    onCleanup(() => clearTimeout(timer))
  })
  if (coupon()) check(coupon())

  return { info, image }
}
