import { ref, watchEffect } from 'vue'
import { isNavigationFailure, NavigationFailureType, type RouteLocationNormalized } from 'vue-router'
import { isAnythingUnderWay } from '@/core/api/newestLoad'
import { openDialogs, pleaseWaitDialog } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { loadWithAlert, useAlertStore } from '@/core/stores/alertStore'
import { router } from './router'

/** The address that was asked for last. An earlier one is given up. */
let wanted = ''
let isToBeLoaded = false
function want({ fullPath }: RouteLocationNormalized) {
  wanted = fullPath
  isToBeLoaded = false
}
router.beforeEach(want)
// Whoever asks for the page that he is on wants to stay.
router.afterEach((_, from, failure) => {
  if (isNavigationFailure(failure, NavigationFailureType.duplicated)) want(from)
})

/** Whether another page is on its way. What is told on this one alone, nobody would read. */
export const isLeaving = () => isToBeLoaded || wanted !== router.currentRoute.value.fullPath

const holds = ref(0)

/** Keeps the page until some work is done. What the provider is told does so by itself, until it is answered. */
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
 * Resolves when nothing is under way, and what came of it was told and read. A dialog opens just after the request that it
 * tells of, and what a question was about begins just after its answer.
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

/**
 * For an address that lacks a file of the portal's own. Where a newer release has taken its place, a full load brings the
 * address; where the connection is gone, the customer is told. A page that has just been loaded can't be old, and is told
 * too: so nothing is loaded again and again.
 */
export async function openAnew({ fullPath }: RouteLocationNormalized, mayBeOld: boolean) {
  if (fullPath !== wanted) return
  isToBeLoaded = mayBeOld
  // First of all, since on a slow line the answer would come too late behind many files.
  const mayLoad = mayBeOld && (await isThere())
  // For Safari, what was lost while it was fetched ahead stays lost, also after a reload, until it is fetched otherwise.
  const ahead = [...document.querySelectorAll<HTMLLinkElement>('link[rel$=preload]')]
  const found = Promise.allSettled(ahead.map(({ href }) => fetch(href, inFiveSeconds())))
  if (mayLoad) {
    await found
    await untilQuiet()
  }
  if (fullPath !== wanted) return
  if (mayLoad) {
    // Until the next page is there, nothing begins on this one, unless he stays on it after all.
    setTimeout(pleaseWaitDialog(), 20_000)
    loadWithAlert(fullPath)
    return
  }
  want(router.currentRoute.value)
  const alert = useAlertStore()
  // Whoever wanted to go there may have told something meanwhile.
  if (!alert.alert) alert.error(translator.global.t('portal.failures.pageNotLoaded'))
}
