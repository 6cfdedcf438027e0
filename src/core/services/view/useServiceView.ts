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

/** A sub-screen. It receives the service's `id` and `module`, and its own `props`. */
export interface ServiceScreen {
  view: Component
  /** The name in the heading and breadcrumbs. Defaults to the provider's label of the link. */
  title?: () => string
  props?: () => object
}

/** How a module names a service, if not by its kind and id. */
interface ServiceNames {
  /** The page's heading. The document's title and the breadcrumb default to it. */
  heading: string
  title?: string
  crumb?: string
  /** The service's name in the headings of its sub-screens. */
  name?: string
}

interface ViewRules {
  module: string
  store: ServiceModuleStore
  names?: (id: string) => ServiceNames
  /** Sub-screens by link name. Invoices and the cancellation are built in, since nearly every module has them. */
  screens?: Record<string, ServiceScreen | undefined>
  /** The links that request an e-mail from the provider, with their texts. The welcome e-mail is built in. */
  mails?: () => Record<string, MailTexts | undefined>
  /** Whether the service has a control panel, which the link `login` opens. */
  hasLogin?: boolean
  /** Whether the service's links without a screen start an action on the server. */
  hasQueue?: boolean
}

/** Loads the service of the current route. Then opens the screen, or runs the action, that the route's link names. */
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
  // While the next service is loading, the store still holds the previous one, which must not be shown.
  const isLoaded = computed(() => store.loadedId === id.value)
  /** Whether the service may have changed since it was loaded. If so, its overview reloads it. */
  let isStale = false

  /** Loads the service. If a quiet load fails, no error is shown and the page stays as it is. */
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
    // If the customer has left before the action ended, the route may no longer name a service of this module.
    if (!isOpen) return
    // While the page shows the response to a queued action, don't reload yet. The overview does so when it opens.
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

  /** Whether to run a link's action. Unless the customer has just clicked the link, they must confirm it. */
  const isWanted = async (name: string) =>
    wasPressed(route.path) ||
    (await confirm({
      title: t('common.confirm.title'),
      text: t('portal.service.screen', { service: store.titleField, screen: titleOf(name) }),
      confirmText: t('common.confirm.yes'),
    }))

  /** Runs an action on the server. Resolves with the server's message, if any, which then stays on the page. */
  async function runQueued(service: string, name: string, isHere: () => boolean) {
    const isTaken = await whileWaiting(() => store.queue(service, name))
    const markup = isTaken && store.linkDisplay
    // Even if no response arrived, the server may have run the action.
    outdateService()
    // If the customer has left the page, the dialog's title names the server.
    const title = isHere()
      ? undefined
      : t('portal.service.screen', { service: `${kind()} ${service}`, screen: titleOf(name) })
    if (isTaken) await showSuccess({ title, ...(markup ? { markup } : { text: t('common.alerts.success') }) })
    else {
      const { error } = store
      // The list shares `store.error`. If it was opened meanwhile, it would show the action's failure as its own.
      store.error = false
      // If the same action was started twice, its failure has already been reported.
      if (error !== false) await showUnsureOutcome(error, 'service', title)
    }
    return markup
  }

  /** Runs the action of a link without a screen, on the service that is open at the start. */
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
      // The request may have reset the password, which the service's page may show.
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
      // Remove the response to an earlier action.
      store.linkDisplay = false
      if (link.value) void handleServiceLink(link.value)
      else if (isStale) void load()
    },
    { immediate: true },
  )

  /** The names of links that don't start an action on the server. */
  const screenNames = [
    ...Object.keys(screens),
    ...Object.keys(mailsOf()),
    ...(rules.hasLogin ? ['login'] : []),
  ]

  return { module, store, id, link, isLoaded, failure, load, screen, screenNames, titleOf }
}

export type ServiceViewState = ReturnType<typeof useServiceView>
