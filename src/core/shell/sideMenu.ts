import { onScopeDispose, ref } from 'vue'

const options: Record<'EnableRemember' | 'NoTransitionAfterReload', boolean> = {
  /** Whether the menu's state is saved in a cookie and restored from it. */
  EnableRemember: true,
  /** Whether the menu's animations, which `hold-transition` turns off, return after a collapsed menu is restored. */
  NoTransitionAfterReload: false,
}

/** Up to this width, the menu covers the page when it is open. */
export const smallWindow = '(max-width: 992px)'

const body = document.body.classList

function savedState(): string | undefined {
  const cookie = document.cookie.split('; ').find(entry => entry.startsWith('toggleState='))
  return cookie && decodeURIComponent(cookie.slice('toggleState='.length))
}

/** Controls the side menu by setting CSS classes on the `body`, which the layout kit's style sheet uses. */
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
    // At exactly 992 pixels, the layout kit's `lg` breakpoint already counts the window as wide, but `xl` doesn't.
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
    // Move the focus into the menu if it covers the page.
    if (window.matches && isOpen.value) document.querySelector<HTMLElement>('.main-sidebar a')?.focus()
  }

  function closeSidebar() {
    if (!window.matches || !isOpen.value) return
    saveSidebarState(false)
    body.remove('sidebar-open')
    readState()
  }

  /** Closes the menu on Escape and returns the focus to its button. */
  function leaveSidebar() {
    if (window.matches) document.querySelector<HTMLElement>('[data-widget="pushmenu"]')?.focus()
    closeSidebar()
  }

  /** Closes the menu when the customer clicks outside it or moves the focus out of it. */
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
