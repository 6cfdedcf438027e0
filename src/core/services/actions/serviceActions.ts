import { webAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { changingOnce } from '@/core/api/newestLoad'
import { requestPanelPage } from '@/core/api/panelPage'
import { maybe, orEmpty, readBy } from '@/core/api/readAs'
import {
  confirm,
  showError,
  showFailure,
  showUnsureOutcome,
  showSuccess,
  whileWaiting,
} from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { serviceAddress, serviceRoute } from '../addresses'

export interface MailTexts {
  title: string
  button: string
  question: string
  sentTitle: string
  sentMessage: string
}

/** Returns the texts for the welcome e-mail. They're in the `vps` namespace, which every service route loads. */
export function welcomeTexts(): MailTexts {
  const { t } = translator.global
  return {
    title: t('common.confirm.title'),
    button: t('common.confirm.yes'),
    question: t('vps.view.resendWelcomeEmailConfirm'),
    sentTitle: t('vps.view.emailSent'),
    sentMessage: t('vps.view.emailSentMessage'),
  }
}

/** Asks for confirmation, has the provider send an e-mail about a service, and reports the outcome. */
export async function requestServiceMail(module: string, id: string, link: string, texts: MailTexts) {
  const { title, button, question, sentTitle, sentMessage } = texts
  if (!(await confirm({ title, text: question, confirmText: button }))) return
  try {
    const request = () => requestPanelPage(serviceRoute(module, id, link))
    await whileWaiting(() => changingOnce(request, `${module} ${id} ${link}`))
    await showSuccess({ title: sentTitle, text: sentMessage, confirmText: button })
  } catch (failure) {
    logFailure(`${module} ${id} ${link} failed`, failure)
    await showUnsureOutcome(failure, 'inbox')
  }
}

/** Opens the service's own control panel, unless the customer has left the page in the meantime. */
export async function openServiceLogin(module: string, id: string, isWanted: () => boolean) {
  try {
    const { location: address } = await whileWaiting(() =>
      apiClient.get(serviceAddress(module, id, 'login'), orEmpty({ location: maybe(readBy(webAddress)) })),
    )
    if (!isWanted()) return
    // Replace the current history entry: going back to it would only start the login again.
    if (address) location.replace(address)
    else await showError(translator.global.t('portal.failures.noLoginAddress'))
  } catch (failure) {
    logFailure(`${module} ${id} login failed`, failure)
    await showFailure(failure)
  }
}
