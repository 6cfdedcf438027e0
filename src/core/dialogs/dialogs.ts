import { shallowReactive } from 'vue'
import { translator } from '@/core/messages/translator'
import {
  failureText,
  gotError,
  needsCheck,
  OutdatedAnswer,
  outcomeText,
  type Place,
} from '@/core/api/failures'

export type DialogIcon = 'success' | 'error' | 'warning' | 'info' | 'question'

/** The content of a dialog: plain text, or markup, which the dialog sanitizes. */
interface Content {
  title?: string
  text?: string
  markup?: string
}

export interface Dialog extends Content {
  id: number
  icon?: DialogIcon
  isWaiting?: boolean
  confirmText?: string
  cancelText?: string
  answer: (isConfirmed: boolean) => void
}

/** The open dialogs, newest last. Only the newest is shown. */
export const openDialogs = shallowReactive<Dialog[]>([])

let lastId = 0

function open(dialog: Omit<Dialog, 'id' | 'answer'>) {
  const id = ++lastId
  let settle: (isConfirmed: boolean) => void = () => undefined
  const answered = new Promise<boolean>(resolve => {
    settle = resolve
  })
  const answer = (isConfirmed: boolean) => {
    const index = openDialogs.findIndex(candidate => candidate.id === id)
    if (index >= 0) openDialogs.splice(index, 1)
    settle(isConfirmed)
  }
  openDialogs.push({ ...dialog, id, answer })
  return { answered, close: () => answer(false) }
}

const withdraw = (dialogs: Dialog[]) => dialogs.forEach(dialog => dialog.answer(false))

/** When the customer leaves a page, answers its questions with no and closes its wait dialogs. Messages stay open. */
export const leaveDialogs = () =>
  withdraw(openDialogs.filter(({ cancelText, isWaiting }) => cancelText ?? isWaiting))

/** Closes all dialogs when the session ends, so that the next customer doesn't see them. */
export const closeDialogs = () => withdraw([...openDialogs])

/** Blocks the page with a spinner. Returns a function that closes it. */
export const pleaseWaitDialog = (text = translator.global.t('portal.dialogs.wait'), title?: string) =>
  open({ isWaiting: true, text, title }).close

/** Shows a wait dialog until `work` has succeeded or failed. */
export async function whileWaiting<T>(work: () => Promise<T>, text?: string, title?: string): Promise<T> {
  const close = pleaseWaitDialog(text, title)
  try {
    return await work()
  } finally {
    close()
  }
}

interface Question extends Content {
  icon?: DialogIcon
  confirmText: string
  cancelText?: string
}

/** Asks a question. Resolves with whether the customer confirmed. */
export const confirm = (question: Question) =>
  open({ icon: 'question', cancelText: translator.global.t('common.buttons.cancel'), ...question }).answered

export type Message = string | (Content & { confirmText?: string })

const tell = (icon: DialogIcon) => async (message: Message) => {
  await open({ icon, confirmText: 'OK', ...(typeof message === 'string' ? { text: message } : message) })
    .answered
}

/** These show a message and resolve when the customer has closed it. */
export const showSuccess = tell('success')
export const showError = tell('error')
export const showWarning = tell('warning')
export const showInfo = tell('info')

/** Shows why a request failed. Ignores outdated answers. */
export async function showFailure(failure: unknown, title?: string) {
  if (failure instanceof OutdatedAnswer) return
  await showError({ title, text: gotError(failureText(failure)) })
}

/**
 * Shows the failure of a request that must not be sent twice, such as an order. If the outcome is unknown, as after a
 * timeout or a 5xx status, the message says where to check.
 */
export async function showUnsureOutcome(failure: unknown, whereToLook: Place, title?: string) {
  if (!needsCheck(failure)) return showFailure(failure, title)
  await showWarning({ title, text: outcomeText(failure, whereToLook) })
}
