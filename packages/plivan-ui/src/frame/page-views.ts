import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { isPageView, pageTemplate } from '../core/analytics/page-templates.ts'
import { track } from '../core/analytics/track.ts'
import { activeNavKey } from './nav-key.ts'

/** "window" is the sign-in window, which stands outside the shell. */
type PageFrame = 'shell' | 'window'

let last: { frame: PageFrame; path: string; route: string } | undefined

/** Counts a page once for as long as it shows. Reports name its template, never a record. */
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
  company?: boolean
  productAds?: boolean
  /** The address is about to lead on, and the next page counts itself. */
  sendsOn?: boolean
}

export function usePageViewed(
  frame: PageFrame,
  { company = false, productAds = false, sendsOn = false }: PageViewOptions = {},
) {
  const { pathname } = useLocation()
  useEffect(() => {
    if (sendsOn || (frame === 'shell' && !isPageView(pathname, { company, productAds }))) return
    pageViewed(pathname, frame)
  }, [pathname, frame, company, productAds, sendsOn])
}
