import { computed, onScopeDispose, provide, ref, watch, type Component } from 'vue'
import { useI18n } from 'vue-i18n'
import { useRoute, useRouter } from 'vue-router'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { confirm, showUnsureOutcome, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import type { Breadcrumb } from '@/core/stores/siteStore'
import { usePage } from '@/core/widgets/usePage'
import CancelService from '../actions/CancelService.vue'
import { openServiceLogin, requestServiceMail, welcomeTexts, type MailTexts } from '../actions/serviceActions'
import { outdateServiceKey } from '../actions/useServiceAction'
import { serviceRoute } from '../addresses'
import { linkWord } from '../capitalize'
import type { ServiceModuleStore } from '../defineServiceStore'
import Invoices from '../invoices/Invoices.vue'
import { serviceModules } from '../modules'
import { wasPressed } from './pressedLink'

/** A sub-screen, and what it needs beside the service's `id` and `module`. */
export interface ServiceScreen {
  view: Component
  /** Names it in heading and breadcrumbs; without one the provider's label of its link does. */
  title?: () => string
  props?: () => object
}

/** What a module calls a service where that is not its kind and id. */
interface ServiceNames {
  /** The page's heading, the title where that is another text, and the breadcrumb. */
  heading: string
  title?: string
  crumb?: string
  /** What the headings of its sub-screens begin with. */
  name?: string
}

interface ViewRules {
  module: string
  store: ServiceModuleStore
  names?: (id: string) => ServiceNames
  /** By link name, beside the invoices and the cancellation, which nearly every module has. */
  screens?: Record<string, ServiceScreen | undefined>
  /** What a link asks the provider to send by e-mail, beside the welcome e-mail. */
  mails?: () => Record<string, MailTexts | undefined>
  /** The service has a control panel that `login` opens. */
  hasLogin?: boolean
  /** The service's links without a screen start an action on the server. */
  hasQueue?: boolean
}

/** Loads the service of the address and shows what the address's link names. */
export function useServiceView(rules: ViewRules) {
  const { module, store } = rules
  const { t } = useI18n()
  const route = useRoute()
  const router = useRouter()
  const id = computed(() => String(route.params.id))
  const link = computed(() => String(route.params.link ?? ''))

  const kind = () => t(`portal.kinds.${module}`)
  const screens: Record<string, ServiceScreen | undefined> = {
    invoices: { view: Invoices, title: () => t('common.labels.invoices') },
    cancel: {
      view: CancelService,
      title: () => t('common.confirm.cancelTitle', { module: kind() }),
      props: () => ({ pkg: store.pkg, service: store.serviceInfo }),
    },
    ...rules.screens,
  }
  const screen = computed(() => screens[link.value])

  const failure = ref('')
  // Nothing of one service is drawn under another's address.
  const isLoaded = computed(() => store.loadedId === id.value)
  /** Something was done to the service since it was loaded, or may still be: its overview asks anew. */
  let isStale = false

  /** A quiet load leaves what is shown, and what is typed there, alone when it fails. */
  async function request(isQuiet: boolean) {
    isStale = isQuiet
    if (!isQuiet) failure.value = ''
    try {
      await store.getById(id.value)
      failure.value = ''
    } catch (reason) {
      if (reason instanceof OutdatedAnswer) return
      logFailure('api failed', reason)
      if (!isQuiet) failure.value = failureText(reason)
    }
  }
  const load = () => request(false)

  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
  })
  function outdateService() {
    // An action may end when the customer has left, and then the address names no service of this module.
    if (!isOpen) return
    // The text of an action that the server has queued stands until it is left.
    if (link.value && !screen.value) isStale = true
    else void request(true)
  }
  provide(outdateServiceKey, outdateService)

  const titleOf = (name: string) =>
    screens[name]?.title?.() ??
    (store.clientLinks.find(offer => offer.link === name)?.label || linkWord(name))

  usePage(() => {
    const names = rules.names?.(id.value) ?? { heading: t(`${module}.view.title`, { id: id.value }) }
    const { heading, title, crumb = heading, name = `${kind()} ${id.value}` } = names
    const breadcrumbs: Breadcrumb[] = [
      [serviceRoute(module), t(serviceModules[module]?.name ?? '')],
      [serviceRoute(module, id.value), crumb],
    ]
    if (!link.value) return { heading, title, breadcrumbs }
    const linkTitle = titleOf(link.value)
    return {
      heading: t('portal.service.screen', { service: name, screen: linkTitle }),
      breadcrumbs: [...breadcrumbs, [serviceRoute(module, id.value, link.value), linkTitle]],
    }
  })

  const mailsOf = (): Record<string, MailTexts | undefined> => ({
    welcome_email: welcomeTexts(),
    ...rules.mails?.(),
  })

  /** A link that acts does so at once only when its button was pressed. */
  const isWanted = async (name: string) =>
    wasPressed(route.path) ||
    (await confirm({
      title: t('common.confirm.title'),
      text: t('portal.service.screen', { service: store.titleField, screen: titleOf(name) }),
      confirmText: t('common.confirm.yes'),
    }))

  /** Yields what the server has said, which then stands on the page. */
  async function runQueued(service: string, name: string, isHere: () => boolean) {
    const isTaken = await whileWaiting(() => store.queue(service, name))
    const markup = isTaken && store.linkDisplay
    // Where no answer came, the server may have taken it all the same.
    outdateService()
    // After leaving the page, the message names the server that it is about.
    const title = isHere()
      ? undefined
      : t('portal.service.screen', { service: `${kind()} ${service}`, screen: titleOf(name) })
    if (isTaken) await showSuccess({ title, ...(markup ? { markup } : { text: t('common.alerts.success') }) })
    else {
      const { error } = store
      // A list that was opened meanwhile has not failed.
      store.error = false
      // A second press of the same action was told already.
      if (error !== false) await showUnsureOutcome(error, 'service', title)
    }
    return markup
  }

  /** Starts what a link without a screen stands for, on the service that the address named then. */
  async function handleServiceLink(name: string) {
    const service = id.value
    const { path } = route
    const isHere = () => route.path === path
    const leave = async () => {
      if (isHere()) await router.replace(serviceRoute(module, service))
    }

    const mail = mailsOf()[name]
    const isLogin = rules.hasLogin && name === 'login'
    if (mail) {
      await requestServiceMail(module, service, name, mail)
      // Its page may show the password that was reset.
      isStale = true
      await leave()
    } else if (isLogin || (rules.hasQueue && store.clientLinks.some(offer => offer.link === name))) {
      if (!(await isWanted(name)) || !isHere()) await leave()
      else if (isLogin) await openServiceLogin(module, service, isHere).then(leave)
      else if (!(await runQueued(service, name, isHere))) await leave()
    } else store.linkDisplay = t('portal.notFound.text')
  }

  watch(id, load, { immediate: true })
  watch(
    [isLoaded, link],
    () => {
      if (!isLoaded.value || screen.value) return
      // What an earlier action answered belongs to that one alone.
      store.linkDisplay = false
      if (link.value) void handleServiceLink(link.value)
      else if (isStale) void load()
    },
    { immediate: true },
  )

  /** The links that show something and start nothing on the server. */
  const screenNames = [
    ...Object.keys(screens),
    ...Object.keys(mailsOf()),
    ...(rules.hasLogin ? ['login'] : []),
  ]

  return { module, store, id, link, isLoaded, failure, load, screen, screenNames, titleOf }
}

export type ServiceViewState = ReturnType<typeof useServiceView>
