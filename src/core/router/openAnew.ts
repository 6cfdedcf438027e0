import { watchEffect } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import { isAnythingUnderWay } from '@/core/api/newestLoad'
import { openDialogs } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { useAlertStore } from '@/core/stores/alertStore'

async function open({ fullPath }: RouteLocationNormalized, mayBeOld: boolean) {
  const signal = AbortSignal.timeout(5000)
  // For Safari, what was lost while it was fetched ahead stays lost, also after a reload, until it is fetched otherwise.
  const ahead = [...document.querySelectorAll<HTMLLinkElement>('link[rel$=preload]')]
  const found = Promise.allSettled(ahead.map(({ href }) => fetch(href, { signal })))
  // Of a payment or a change that is under way nobody would hear the end.
  const mayLoad = mayBeOld && !isAnythingUnderWay()
  const answer = mayLoad ? await fetch('/', { cache: 'no-store', signal }).catch(() => undefined) : undefined
  if (answer?.ok) {
    await found
    // What is being told, such as that something was ordered, is read first.
    await new Promise<void>(resolve => {
      // What a question was about begins after its answer.
      watchEffect(() => openDialogs.every(({ isWaiting }) => isWaiting) && setTimeout(resolve))
    })
    // Another one may have begun meanwhile.
    if (!isAnythingUnderWay()) {
      location.assign(location.origin + fullPath)
      return
    }
  }
  const alert = useAlertStore()
  // Whoever wanted to go there may have told something meanwhile.
  if (!alert.alert) alert.error(translator.global.t('portal.failures.pageNotLoaded'))
}

let opening: Promise<void> | undefined

/**
 * For an address that lacks a file of the portal's own. Where a newer release has taken its place, a full load brings the
 * address; where the connection is gone, the customer is told. A page that has just been loaded can't be old, and is told
 * too: so nothing is loaded again and again.
 */
export const openAnew = (...page: Parameters<typeof open>) =>
  (opening ??= open(...page).finally(() => {
    opening = undefined
  }))
