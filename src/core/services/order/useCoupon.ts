import { computed, ref, watch } from 'vue'
import { panelAddress } from '@/core/api/addresses'
import { fetchInTime } from '@/core/api/fetchInTime'

/** What the panel tells of a coupon. An unknown coupon has none of these. */
export interface CouponInfo {
  applies?: number | string
  onetime?: number | string
  type?: number | string
  amount?: number | string
}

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
      const answer = (await response.json()) as CouponInfo | null
      if (code === coupon()) answered.value = { code, info: answer ?? {} }
    } catch (error) {
      console.error('Failed to load coupon info:', error)
    }
  }

  function check(code: string) {
    image.value = panelAddress('validate_coupon.php') + queryOf(module, code)
    void load(code)
  }
  watch(coupon, check)
  if (coupon()) check(coupon())

  return { info, image }
}
