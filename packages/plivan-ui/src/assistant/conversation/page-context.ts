import type { AskRequest } from '@plivan/contract/records/assistant.ts'
import { matchPath } from 'react-router'
import { pageTemplate } from '../../core/analytics/page-templates.ts'

/** The parameters of page templates that hold the id of the shown item. */
const ITEM_PARAMS = ['id', 'productId', 'flowId', 'itemId', 'variantId', 'assetId', 'campaign']

/** Where the operator is: the page by its template, and the item that is open on it. */
export function pageOf(path: string, openItemId: string | null): AskRequest['page'] {
  const route = pageTemplate(path)
  if (!route.startsWith('/')) return undefined
  const params = matchPath(route, path)?.params ?? {}
  const named = ITEM_PARAMS.map((name) => params[name]).find(Boolean)
  const itemId = openItemId ?? named
  return { route, ...(itemId && { itemId }) }
}

export const campaignAt = (path: string) =>
  matchPath({ path: '/campaigns/:group/:campaign', end: false }, path)?.params.campaign
