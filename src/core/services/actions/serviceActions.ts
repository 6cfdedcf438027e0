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

/** The virtual servers' texts, which every service screen has. */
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

/** Asks, has the provider send an e-mail about a service, and tells the outcome. */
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

/** Takes the customer to the service's own control panel, unless he has gone elsewhere meanwhile. */
export async function openServiceLogin(module: string, id: string, isWanted: () => boolean) {
  try {
    const { location: address } = await whileWaiting(() =>
      apiClient.get(serviceAddress(module, id, 'login'), orEmpty({ location: maybe(readBy(webAddress)) })),
    )
    if (!isWanted()) return
    // In place of the current address, which would only lead there again.
    if (address) location.replace(address)
    else await showError(translator.global.t('portal.failures.noLoginAddress'))
  } catch (failure) {
    logFailure(`${module} ${id} login failed`, failure)
    await showFailure(failure)
  }
}
