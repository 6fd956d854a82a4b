import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { pageTemplate } from '../core/analytics/page-templates.ts'
import { track } from '../core/analytics/track.ts'
import { activeNavKey } from './pages.ts'

/** "window" is the sign-in window, which is outside the shell. */
type PageFrame = 'shell' | 'window'

let last: { frame: PageFrame; path: string; route: string } | undefined

/** Reports a page view, unless the same page was the last one reported. */
function pageViewed(path: string, frame: PageFrame) {
  if (last?.path === path && last.frame === frame) return
  const route = pageTemplate(path)
  track('page_viewed', {
    route,
    nav_key: frame === 'shell' ? activeNavKey(path) : undefined,
    previous_route: last?.route,
  })
  last = { frame, path, route }
}

interface PageViewOptions {
  /** Whether the address redirects to another page, which reports its own view. */
  sendsOn?: boolean
}

export function usePageViewed(frame: PageFrame, { sendsOn = false }: PageViewOptions = {}) {
  const { pathname } = useLocation()
  useEffect(() => {
    if (!sendsOn) pageViewed(pathname, frame)
  }, [pathname, frame, sendsOn])
}
