import { webAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { requestPanelPage } from '@/core/api/panelPage'
import { confirm, showError, showFailure, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress, serviceRoute } from '../addresses'

export interface MailTexts {
  title: string
  button: string
  question: string
  sentTitle: string
  sentMessage: string
}

/** The texts of the modules that write them in English. */
export const welcomeTexts: MailTexts = {
  title: 'Are you sure?',
  button: 'Yes',
  question: 'Are you sure want to resend welcome email?',
  sentTitle: 'Email Sent',
  sentMessage: 'The welcome email has been resent.  Check your inbox.',
}

/** Asks, has the provider send an e-mail about a service, and tells the outcome. */
export async function requestServiceMail(module: string, id: string, link: string, texts: MailTexts) {
  const { title, button, question, sentTitle, sentMessage } = texts
  if (!(await confirm({ title, text: question, confirmText: button }))) return
  try {
    await whileWaiting(() => requestPanelPage(serviceRoute(module, id, link)))
    await showSuccess({ title: sentTitle, text: sentMessage, confirmText: button })
  } catch (failure) {
    logFailure(`${module} ${id} ${link} failed`, failure)
    await showFailure(failure)
  }
}

/** Takes the customer to the service's own control panel. */
export async function openServiceLogin(module: string, id: string) {
  try {
    const answer = await whileWaiting(() =>
      apiClient.get<{ location?: unknown } | null>(serviceAddress(module, id, 'login')),
    )
    const address = webAddress(answer?.location)
    // In place of the current address, which would only lead there again.
    if (address) location.replace(address)
    else await showError('The provider named no address to sign in at. Please try again later.')
  } catch (failure) {
    logFailure(`${module} ${id} login failed`, failure)
    await showFailure(failure)
  }
}
