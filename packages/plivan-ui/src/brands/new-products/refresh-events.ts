import type { PlivanEventType } from '@plivan/contract/events.ts'

const PRODUCT_ADS_EVENT_DEBOUNCE_MS = 1500

/** Events after which the status of a product's ads may have changed. */
const REFRESH_EVENTS: readonly PlivanEventType[] = [
  'ticket.created',
  'ticket.deleted',
  'execution.started',
  'execution.waiting_input',
  'execution.waiting_review',
  'execution.completed',
  'execution.failed',
  'execution.cancelled',
  'variants.reviewed',
]

export const productAdsRefreshDelay = (eventType: string) =>
  REFRESH_EVENTS.some((type) => type === eventType) ? PRODUCT_ADS_EVENT_DEBOUNCE_MS : null
