import { shallowReactive } from 'vue'
import { translator } from '@/core/messages/translator'
import {
  failureText,
  gotError,
  isOutcomeUnknown,
  OutdatedAnswer,
  outcomeText,
  type Place,
} from '@/core/api/failures'

export type DialogIcon = 'success' | 'error' | 'warning' | 'info' | 'question'

/** What a dialog says: plain text, or markup that went through `SafeMarkup`. */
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

/** The open dialogs, the newest last and on top. */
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

/** A page was left: its questions are answered with no, and its waits block nobody. What tells an outcome stays. */
export const leaveDialogs = () =>
  withdraw(openDialogs.filter(({ cancelText, isWaiting }) => cancelText ?? isWaiting))

/** The session has ended: what it had to tell is not for the next customer. */
export const closeDialogs = () => withdraw([...openDialogs])

/** Blocks the page with a spinner; the returned function closes it. */
export const pleaseWaitDialog = (text = translator.global.t('portal.dialogs.wait'), title?: string) =>
  open({ isWaiting: true, text, title }).close

/** Keeps a wait dialog open exactly as long as the work runs, whatever its outcome. */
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

/** Asks, and resolves with whether the customer confirmed. */
export const confirm = (question: Question) =>
  open({ icon: 'question', cancelText: translator.global.t('common.buttons.cancel'), ...question }).answered

export type Message = string | (Content & { confirmText?: string })

const tell = (icon: DialogIcon) => async (message: Message) => {
  await open({ icon, confirmText: 'OK', ...(typeof message === 'string' ? { text: message } : message) })
    .answered
}

/** These resolve when the customer has closed them. */
export const showSuccess = tell('success')
export const showError = tell('error')
export const showWarning = tell('warning')
export const showInfo = tell('info')

/** Tells a failed request in words; an outdated answer is nobody's failure. */
export async function showFailure(failure: unknown, title?: string) {
  if (failure instanceof OutdatedAnswer) return
  await showError({ title, text: gotError(failureText(failure)) })
}

/** Tells a failure of what must not be done twice. Without an answer it may have been done all the same. */
export async function showUnsureOutcome(failure: unknown, whereToLook: Place, title?: string) {
  if (!isOutcomeUnknown(failure) || failure instanceof OutdatedAnswer) return showFailure(failure, title)
  await showWarning({ title, text: outcomeText(failure, whereToLook) })
}
