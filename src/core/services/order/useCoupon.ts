import { ref, watch } from 'vue'
import { panelAddress } from '@/core/api/addresses'
import { fetchInTime } from '@/core/api/fetchInTime'

/** What the provider's panel says of a coupon. */
export interface CouponInfo {
  /** Present when the coupon applies to the order. */
  applies?: unknown
  /** Good for the first period only. */
  onetime?: number | string
  type?: number | string
  amount?: number | string
}

const queryOf = (module: string, coupon: string) =>
  `?module=${encodeURIComponent(module)}&coupon=${encodeURIComponent(coupon)}`

/** Asks the panel about a coupon as it is typed. The order is validated by the provider whatever this shows. */
export function useCoupon(module: string, coupon: () => string) {
  const info = ref<CouponInfo>()
  /** The panel draws the coupon's state as an image. */
  const image = ref('')

  async function load(code: string) {
    try {
      const response = await fetchInTime(panelAddress('ajax', 'coupon_info.php') + queryOf(module, code))
      if (!response.ok) throw new Error(`HTTP error ${response.status}`)
      const answer = (await response.json()) as CouponInfo
      if (code === coupon()) info.value = answer
    } catch (error) {
      console.error('Failed to load coupon info:', error)
    }
  }

  watch(coupon, code => {
    image.value = panelAddress('validate_coupon.php') + queryOf(module, code)
    void load(code)
  })

  return { info, image }
}
