import type { Platform } from '@plivan/contract/records/session.ts'
import {
  SUPPORT_ERROR_CODE_MAX,
  SUPPORT_PAGE_TITLE_MAX,
  type SupportPage,
} from '@plivan/contract/records/support.ts'
import { pageTemplate } from '../../core/analytics/page-templates.ts'
import { ROUTES } from '../../core/routes.ts'
import { pageAt, pageForPlatform } from '../../frame/pages.ts'

interface About {
  title?: string | undefined
  errorCode?: string | undefined
}

/** Describes the page on which a message to our team was written, and the message's topic. */
export function supportPageAt(path: string, platform: Platform, about: About = {}): SupportPage {
  const page = pageAt(path) ?? pageAt(ROUTES.home)
  const title = about.title?.trim() || (page ? pageForPlatform(page, platform).title : '')
  const errorCode = about.errorCode?.trim().slice(0, SUPPORT_ERROR_CODE_MAX)
  return {
    route: pageTemplate(path),
    title: title.slice(0, SUPPORT_PAGE_TITLE_MAX),
    ...(errorCode && { errorCode }),
  }
}
