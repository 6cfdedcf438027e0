import { computed, provide, ref, watch, type Component } from 'vue'
import { useI18n } from 'vue-i18n'
import { useRoute, useRouter } from 'vue-router'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { confirm, showOrderFailure, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import type { Breadcrumb } from '@/core/stores/siteStore'
import { usePage } from '@/core/widgets/usePage'
import CancelService from '../actions/CancelService.vue'
import { openServiceLogin, requestServiceMail, welcomeTexts, type MailTexts } from '../actions/serviceActions'
import { outdateServiceKey } from '../actions/useServiceAction'
import { serviceRoute } from '../addresses'
import { linkWord } from '../capitalize'
import type { ServiceStore } from '../defineServiceStore'
import Invoices from '../invoices/Invoices.vue'
import { wasPressed } from './pressedLink'

/** A sub-screen, and what it needs beside the service's `id` and `module`. */
export interface ServiceScreen {
  view: Component
  props?: () => object
  /** It sets heading, title and breadcrumbs itself. */
  hasPage?: boolean
}

export interface ServiceTexts {
  /** The module's name, as the menu has it. */
  list: string
  /** Heading of the service itself; title and breadcrumb are the same unless they are given. */
  heading: string
  title?: string
  crumb?: string
  /** Heading of a sub-screen, by its link's name in words; else the module's name, the id and that word. */
  linkHeading?: (link: string) => string
  linkTitle?: (link: string) => string
  linkCrumb?: (link: string) => string
}

interface ViewRules {
  module: string
  store: ServiceStore
  texts: (id: string) => ServiceTexts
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

  const screens: Record<string, ServiceScreen | undefined> = {
    invoices: { view: Invoices, hasPage: true },
    cancel: {
      view: CancelService,
      props: () => ({ package: store.pkg, titleField: store.titleField, titleField2: store.titleField2 }),
      hasPage: true,
    },
    ...rules.screens,
  }
  const screen = computed(() => screens[link.value])

  const failure = ref('')
  // Nothing of one service is drawn under another's address.
  const isLoaded = computed(() => store.loadedId === id.value)
  /** Something was done to the service since it was loaded, or may still be: its overview asks anew. */
  let isStale = false
  let latest = 0

  /** A quiet load leaves what is shown, and what is typed there, alone when it fails. */
  async function request(isQuiet: boolean) {
    const turn = ++latest
    isStale = isQuiet
    if (!isQuiet) failure.value = ''
    try {
      await store.getById(id.value)
    } catch (reason) {
      if (turn !== latest || reason instanceof OutdatedAnswer) return
      logFailure('api failed', reason)
      if (!isQuiet) failure.value = failureText(reason)
    }
  }
  const load = () => request(false)

  provide(outdateServiceKey, () => {
    // The text of an action that the server has queued stands until it is left.
    if (link.value && !screen.value) isStale = true
    else void request(true)
  })

  usePage(() => {
    if (screen.value?.hasPage && isLoaded.value) return undefined
    const { list, heading, title, crumb = heading, linkHeading, linkTitle, linkCrumb } = rules.texts(id.value)
    const breadcrumbs: Breadcrumb[] = [
      ['/home', t('common.breadcrumb.home')],
      [serviceRoute(module), list],
      [serviceRoute(module, id.value), crumb],
    ]
    if (!link.value) return { heading, title, breadcrumbs }
    // Its own page comes with the service, and has no heading either.
    if (screen.value?.hasPage) return { heading: '', breadcrumbs }
    const word = linkWord(link.value)
    return {
      heading: linkHeading?.(word) ?? `${list} ${id.value} ${word}`,
      title: linkTitle?.(word),
      breadcrumbs: [...breadcrumbs, [serviceRoute(module, id.value, link.value), linkCrumb?.(word) ?? word]],
    }
  })

  const mailsOf = (): Record<string, MailTexts | undefined> => ({
    welcome_email: welcomeTexts(module),
    ...rules.mails?.(),
  })

  /** A link that acts does so at once only when its button was pressed. */
  const isWanted = async (name: string) =>
    wasPressed(route.path) ||
    (await confirm({
      title: t('common.confirm.title'),
      text: `${linkWord(name)}: ${store.titleField}`,
      confirmText: t('common.confirm.yes'),
    }))

  async function runQueued(service: string, name: string) {
    const isTaken = await whileWaiting(() => store.queue(service, name))
    // Where no answer came, the server may have taken it all the same.
    isStale = true
    if (isTaken) await showSuccess({ markup: store.linkDisplay || '' })
    else await showOrderFailure(store.error, 'service')
    return isTaken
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
      await leave()
    } else if (isLogin || (rules.hasQueue && store.clientLinks.some(offer => offer.link === name))) {
      if (!(await isWanted(name)) || !isHere()) await leave()
      else if (isLogin) await openServiceLogin(module, service, isHere).then(leave)
      else if (!(await runQueued(service, name))) await leave()
    }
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

  return { module, store, id, link, isLoaded, failure, load, screen, screenNames }
}

export type ServiceViewState = ReturnType<typeof useServiceView>
