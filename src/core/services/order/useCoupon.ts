import { computed, ref, watch } from 'vue'
import { panelAddress } from '@/core/api/addresses'
import { fetchInTime } from '@/core/api/fetchInTime'
import { maybe, readAs, readBy, type Read } from '@/core/api/readAs'

/** What the panel tells of a coupon; only one that applies has a field of this name. */
export const couponInfo = {
  applies: readBy(value => value !== undefined),
  onetime: 1,
  type: 0,
  amount: maybe(0),
}
export type CouponInfo = Read<typeof couponInfo>

const queryOf = (module: string, coupon: string) =>
  `?module=${encodeURIComponent(module)}&coupon=${encodeURIComponent(coupon)}`

/** Asks the panel about a coupon as it is typed. The order is validated by the provider whatever this shows. */
export function useCoupon(module: string, coupon: () => string) {
  const answered = ref<{ code: string; info: CouponInfo }>()
  /** What was answered for one coupon says nothing of the next. */
  const info = computed(() => (answered.value?.code === coupon() ? answered.value.info : undefined))
  /** The panel draws the coupon's state as an image. */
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
  // The panel is asked about the whole code, and not about each letter.
  watch(coupon, (code, _, onCleanup) => {
    const timer = setTimeout(check, 400, code)
    onCleanup(() => clearTimeout(timer))
  })
  if (coupon()) check(coupon())

  return { info, image }
}
