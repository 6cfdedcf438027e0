import { ref, watchEffect } from 'vue'
import { isNavigationFailure, NavigationFailureType, type RouteLocationNormalized } from 'vue-router'
import { isBeingLeft } from '@/core/api/fetchInTime'
import { isAnythingUnderWay } from '@/core/api/newestLoad'
import { openDialogs, pleaseWaitDialog } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { loadWithAlert, useAlertStore } from '@/core/stores/alertStore'
import { router } from './router'

/** The latest navigation target; earlier ones are abandoned. */
let wanted = ''
let isToBeLoaded = false
function want({ fullPath }: RouteLocationNormalized) {
  wanted = fullPath
  isToBeLoaded = false
}
router.beforeEach(want)
// Navigating to the current page abandons a navigation that is still running.
router.afterEach((_, from, failure) => {
  if (isNavigationFailure(failure, NavigationFailureType.duplicated)) want(from)
})

/** Whether another page is about to open. The customer would miss a message that only this page shows. */
export const isLeaving = () => isToBeLoaded || wanted !== router.currentRoute.value.fullPath

const holds = ref(0)

/**
 * Keeps `openAnew` from reloading the page until `work` has ended. Requests that change data do this by themselves, but
 * only until they are answered.
 */
export async function holdPage<Result>(work: () => Promise<Result>): Promise<Result> {
  holds.value++
  try {
    return await work()
  } finally {
    holds.value--
  }
}

const isQuiet = () => !holds.value && !isAnythingUnderWay() && openDialogs.every(({ isWaiting }) => isWaiting)

/**
 * Resolves when no work is running and no dialog is open except wait dialogs. Checks again after a moment, because a
 * dialog opens just after the request that it reports on, and a confirmed action starts just after its dialog closes.
 */
async function untilQuiet() {
  do {
    await new Promise<void>(resolve => {
      watchEffect(() => isQuiet() && resolve())
    })
    await new Promise(resolve => setTimeout(resolve))
  } while (!isQuiet())
}

const inFiveSeconds = () => ({ signal: AbortSignal.timeout(5000) })

async function isThere() {
  const answer = await fetch('/', { cache: 'no-store', ...inFiveSeconds() }).catch(() => undefined)
  return answer?.ok
}

/** Blocks this page while the next one loads. Unblocks it after 20 seconds, in case the customer is still here. */
const blockPage = () => setTimeout(pleaseWaitDialog(), 20_000)

/**
 * Handles an address whose files could not be loaded. A newer release may have removed them, so this opens the address
 * with a full page load. It shows an error instead if the server can't be reached or if `mayBeOld` is false. Callers
 * pass false if the page was only just loaded, since it could reload for ever, or if a dialog is open.
 */
export async function openAnew({ fullPath }: RouteLocationNormalized, mayBeOld: boolean) {
  if (fullPath !== wanted) return
  isToBeLoaded = mayBeOld
  // Check the server before fetching the files below. On a slow connection, they could make this check time out.
  const mayLoad = mayBeOld && (await isThere())
  // Safari remembers a failed preload, even after a reload, until the file is fetched in another way.
  const ahead = [...document.querySelectorAll<HTMLLinkElement>('link[rel$=preload]')]
  const found = Promise.allSettled(ahead.map(({ href }) => fetch(href, inFiveSeconds())))
  if (mayLoad) {
    await found
    // Work such as a download can take minutes. Show that the portal has noticed the click.
    if (!isQuiet() && !openDialogs.length) blockPage()
    await untilQuiet()
  }
  if (fullPath !== wanted) return
  if (mayLoad) {
    blockPage()
    loadWithAlert(fullPath)
    return
  }
  want(router.currentRoute.value)
  const alert = useAlertStore()
  // Keep an alert that has appeared since the navigation began. Don't report a check that Firefox has aborted because a
  // page load has begun, such as that of the sign-in screen after a log-out.
  if (!alert.alert && !isBeingLeft) alert.error(translator.global.t('portal.failures.pageNotLoaded'))
}
