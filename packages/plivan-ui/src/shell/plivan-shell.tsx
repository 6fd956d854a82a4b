import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react'
import { useLocation } from 'react-router'
import { useLookAround } from '../account/entry/plan-lock.ts'
import { ContactUs, useCanContactUs } from '../assistant/entry/support-door.tsx'
import { useSupportFreshness } from '../assistant/support/use-support-freshness.ts'
import { useActivity } from '../core/events/use-activity.ts'
import { useOpenedName } from '../frame/opened-name.ts'
import { pageAt, pageForPlatform, staysOnPage } from '../frame/pages.ts'
import { useUiStore } from '../frame/ui-store.ts'
import { usePlatform } from '../frame/use-face.ts'
import { ContactUsProvider } from '../kit/buttons/contact-us.tsx'
import { Toaster } from '../kit/layers/toaster.tsx'
import { TooltipProvider } from '../kit/layers/tooltip.tsx'
import { cn } from '../lib/cn.ts'
import { AssistantColumn } from './assistant-column.tsx'
import { Hosts } from './hosts.tsx'
import { NavRail } from './rail/nav-rail.tsx'
import { SkipToPage } from './skip-to-page.tsx'
import { TopBar } from './top-bar/top-bar.tsx'
import './plivan-shell.css'

/** The frame around every page of a signed-in operator. */
export function PlivanShell({ children }: { children: ReactNode }) {
  const mainArea = useRef<HTMLElement>(null)
  const assistantOpen = useUiStore((ui) => ui.assistantOpen)
  const looking = useLookAround()
  const canContactUs = useCanContactUs()
  useActivity()
  useSupportFreshness()
  useScrollToTop(mainArea)

  const grid = (
    <div
      id="plivan-shell"
      data-assistant={assistantOpen ? 'open' : 'closed'}
      data-look={looking}
      className={cn(
        'fixed inset-0 grid grid-cols-[auto_minmax(0,1fr)_auto] grid-rows-[var(--spacing-topbar)_minmax(0,1fr)] bg-bg-1',
        // Leaves room for the bar above the frame, which accounts without a plan see.
        looking && 'top-10',
      )}
    >
      <SkipToPage page={mainArea} />
      <NavRail />
      <TopBar />
      <main
        id="plivan-main"
        ref={mainArea}
        // Pages adapt to their own width, because the assistant takes up part of the window.
        className="@container/page relative mr-2 mb-2 scrollbar-none overflow-y-auto bg-bg-2"
      >
        {children}
      </main>
      <PageCorners />
      {assistantOpen && <AssistantColumn />}
    </div>
  )
  return (
    <TooltipProvider>
      <ContactUsProvider contact={canContactUs ? ContactUs : null}>{grid}</ContactUsProvider>
      <PageName />
      <Toaster />
      <Hosts />
    </TooltipProvider>
  )
}

/** Announces a new page to screen readers, or the item that has opened on it. */
function PageName() {
  const page = pageAt(useLocation().pathname)
  const platform = usePlatform()
  const { name } = useOpenedName()
  return (
    <p aria-live="polite" className="sr-only">
      {name ?? (page && pageForPlatform(page, platform).title)}
    </p>
  )
}

/**
 * Draws the page's rounded corners on top of it. If the page itself were rounded, it would clip
 * videos and scrolling content, and without a graphics card the whole page would be repainted for
 * every frame.
 */
const PageCorners = () => (
  <div
    aria-hidden
    className="pointer-events-none absolute inset-0 right-2 bottom-2 z-20 col-start-2 col-end-3 row-start-2 row-end-3 rounded-14 shadow-[0_0_0_7px_var(--color-bg-1)] ring-1 ring-(--shade-edge) [clip-path:inset(-1px)]"
  />
)

/**
 * Scrolls a new page to the top. Keeps the scroll position if only the query changes, as with a
 * filter, and if something opens over the page or closes again.
 */
function useScrollToTop(area: RefObject<HTMLElement | null>) {
  const { key, pathname, search } = useLocation()
  const last = useRef({ pathname: '', search: '' })
  // A layout effect, because the next page would otherwise be painted once at the old scroll
  // position.
  useLayoutEffect(() => {
    const left = last.current
    last.current = { pathname, search }
    const isFiltered = left.pathname === pathname && left.search !== search
    if (!isFiltered && !staysOnPage(left.pathname, pathname)) area.current?.scrollTo(0, 0)
  }, [area, key, pathname, search])
}
