import { onScopeDispose, ref } from 'vue'

const options: Record<'EnableRemember' | 'NoTransitionAfterReload', boolean> = {
  /** The state is saved in the cookie and restored from it. */
  EnableRemember: true,
  /** A restored collapsed state is applied without its animation. */
  NoTransitionAfterReload: false,
}

/** Up to this width the menu opens over the page. */
export const smallWindow = '(max-width: 992px)'

const body = document.body.classList

function savedState(): string | undefined {
  const cookie = document.cookie.split('; ').find(entry => entry.startsWith('toggleState='))
  return cookie && decodeURIComponent(cookie.slice('toggleState='.length))
}

/** The side menu's state lives in classes of the page body; the layout kit's sheet draws it from them. */
export function useSideMenu() {
  const window = matchMedia(smallWindow)
  const isOpen = ref(false)

  const readState = () => {
    isOpen.value = window.matches ? body.contains('sidebar-open') : !body.contains('sidebar-collapse')
  }

  const saveSidebarState = (willBeOpen: boolean) => {
    if (options.EnableRemember)
      document.cookie = `toggleState=${willBeOpen ? 'opened' : 'closed'}; path=/; SameSite=Lax`
  }

  function restoreSidebarState() {
    // A window of exactly 992 pixels is wide to the layout kit; the next step of its sheet makes it a small one.
    body.toggle('sidebar-expand-xl', window.matches)
    body.toggle('sidebar-expand-lg', !window.matches)

    const isCollapsed = options.EnableRemember && !window.matches && savedState() === 'closed'
    if (isCollapsed && options.NoTransitionAfterReload) {
      body.add('hold-transition')
      setTimeout(() => body.remove('hold-transition'), 100)
    }
    body.toggle('sidebar-collapse', isCollapsed)
    body.remove('sidebar-open')
    readState()
  }

  function toggle() {
    saveSidebarState(!isOpen.value)
    body.toggle(window.matches ? 'sidebar-open' : 'sidebar-collapse')
    readState()
    // What opens over the page takes the keyboard with it.
    if (window.matches && isOpen.value) document.querySelector<HTMLElement>('.main-sidebar a')?.focus()
  }

  function closeSidebar() {
    if (!window.matches || !isOpen.value) return
    saveSidebarState(false)
    body.remove('sidebar-open')
    readState()
  }

  /** The Escape key gives the keyboard back to the button that opened the menu. */
  function leaveSidebar() {
    if (window.matches) document.querySelector<HTMLElement>('[data-widget="pushmenu"]')?.focus()
    closeSidebar()
  }

  /** A press elsewhere closes the menu, and so does the keyboard when it goes on behind it. */
  function closeSidebarOnOutsideClick({ target }: Event) {
    if (!(target as Element).closest('.main-sidebar, [data-widget="pushmenu"]')) closeSidebar()
  }

  body.add('hold-transition', 'sidebar-mini', 'layout-fixed')
  restoreSidebarState()
  window.addEventListener('change', restoreSidebarState)
  document.addEventListener('click', closeSidebarOnOutsideClick)
  document.addEventListener('focusin', closeSidebarOnOutsideClick)
  onScopeDispose(() => {
    window.removeEventListener('change', restoreSidebarState)
    document.removeEventListener('click', closeSidebarOnOutsideClick)
    document.removeEventListener('focusin', closeSidebarOnOutsideClick)
    body.remove('sidebar-open')
  })

  return { isOpen, toggle, closeSidebar, leaveSidebar }
}
