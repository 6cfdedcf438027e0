import { computed, provide, ref, watch, type Component } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { OutdatedAnswer, failureText, logFailure } from '@/core/api/failures'
import { confirm, showOrderFailure, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import type { Breadcrumb } from '@/core/stores/siteStore'
import { usePage } from '@/core/widgets/usePage'
import { serviceRoute } from '../addresses'
import CancelService from '../actions/CancelService.vue'
import { linkWord } from '../capitalize'
import type { ServiceStore } from '../defineServiceStore'
import Invoices from '../invoices/Invoices.vue'
import { wasPressed } from './pressedLink'
import { openServiceLogin, requestServiceMail, welcomeTexts, type MailTexts } from '../actions/serviceActions'
import { outdateServiceKey } from '../actions/useServiceAction'

/** A sub-screen, and what it needs beside the service's `id` and `module`. */
export interface ServiceScreen {
  view: Component
  props?: () => object
}

export interface ServiceTexts {
  /** The labels of the breadcrumbs. */
  home: string
  list: string
  view: string
  /** Heading and title of the service itself, and of a sub-screen; `link` is the link's name in words. */
  heading: string
  title?: string
  linkHeading: (link: string) => string
  linkTitle?: (link: string) => string
}

interface ViewRules {
  module: string
  store: ServiceStore
  texts: (id: string) => ServiceTexts
  /** By link name, beside the invoices and the cancellation, which every module has. */
  screens?: Record<string, ServiceScreen | undefined>
  /** What a link asks the provider to send by e-mail. */
  mails?: () => Record<string, MailTexts | undefined>
  hasLogin?: boolean
  /** The service's links without a screen start an action on the server. */
  hasQueue?: boolean
}

/** Loads the service of the address and shows what the address's link names. */
export function useServiceView(rules: ViewRules) {
  const { module, store } = rules
  const route = useRoute()
  const router = useRouter()
  const id = computed(() => String(route.params.id))
  const link = computed(() => String(route.params.link ?? ''))
  const overview = computed(() => serviceRoute(module, id.value))

  const failure = ref('')
  // Nothing of one service is drawn under another's address.
  const isLoaded = computed(() => store.loadedId === id.value)
  /** An action has changed the service since it was loaded, or may have. */
  let isStale = false
  const outdate = () => {
    isStale = true
  }
  provide(outdateServiceKey, outdate)

  async function load() {
    isStale = false
    failure.value = ''
    try {
      await store.getById(id.value)
    } catch (reason) {
      if (reason instanceof OutdatedAnswer) return
      logFailure('api failed', reason)
      failure.value = failureText(reason)
    }
  }

  const screens: Record<string, ServiceScreen | undefined> = {
    invoices: { view: Invoices },
    cancel: {
      view: CancelService,
      props: () => ({ package: store.pkg, titleField: store.titleField, titleField2: store.titleField2 }),
    },
    ...rules.screens,
  }
  const screen = computed(() => screens[link.value])

  usePage(() => {
    const texts = rules.texts(id.value)
    const breadcrumbs: Breadcrumb[] = [
      ['/home', texts.home],
      [serviceRoute(module), texts.list],
      [overview.value, texts.view],
    ]
    if (!link.value) return { heading: texts.heading, title: texts.title, breadcrumbs }
    const word = linkWord(link.value)
    return {
      heading: texts.linkHeading(word),
      title: texts.linkTitle?.(word),
      breadcrumbs: [...breadcrumbs, [serviceRoute(module, id.value, link.value), word]],
    }
  })

  const mailsOf = (): Record<string, MailTexts | undefined> =>
    rules.mails?.() ?? { welcome_email: welcomeTexts }
  const leave = () => router.replace(overview.value)

  async function runQueued(name: string) {
    const isTaken = await whileWaiting(() => store.queue(id.value, name))
    // Where no answer came, the server may have taken it all the same.
    outdate()
    if (isTaken) {
      await showSuccess({ markup: store.linkDisplay || '' })
    } else {
      await showOrderFailure(store.error, 'the service')
      await leave()
    }
  }

  /** A link that acts does so at once only when its button was pressed. */
  const isWanted = async (name: string) =>
    wasPressed(route.path) ||
    (await confirm({
      title: 'Are you sure?',
      text: `${linkWord(name)}: ${store.titleField}`,
      confirmText: 'Yes',
    }))

  /** Starts what a link without a screen stands for. */
  async function handleServiceLink(name: string) {
    const mail = mailsOf()[name]
    if (mail) {
      await requestServiceMail(module, id.value, name, mail)
      await leave()
      return
    }
    const isLogin = rules.hasLogin && name === 'login'
    const isOffered = store.clientLinks.some(offer => offer.link === name)
    if (!isOffered || !(isLogin || rules.hasQueue)) return

    if (!(await isWanted(name))) await leave()
    else if (isLogin) await openServiceLogin(module, id.value).then(leave)
    else await runQueued(name)
  }

  watch(id, load, { immediate: true })
  watch(
    [isLoaded, link],
    () => {
      if (!isLoaded.value || screen.value) return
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
