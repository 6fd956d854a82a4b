import type { PanelEvent } from '@plivan/contract/records/panel.ts'
import type { PanelState } from '../../flows/records/panel.ts'
import { iso } from '../shop/dates.ts'

const READY = { status: 'ready', error: null } as const

/** The shop's analytics: one project, whose events are only loaded on request. */
export const MOCK_PANEL: PanelState = {
  projects: { ...READY, projects: [{ id: 'sea-and-glass', name: 'Sea & Glass shop' }] },
  events: {},
  counts: {},
}

/** `people` is the number of people who triggered the event in the last 30 days. */
type MockPanelEvent = PanelEvent & { people: number }

export function buildMockPanelEvents(now: Date): MockPanelEvent[] {
  const event = (
    name: string,
    volume: number,
    people: number,
    daysAgo: number,
    description?: string,
  ) => ({
    name,
    volume,
    people,
    firstSeen: iso(now, -120),
    lastSeen: `${iso(now, -daysAgo)}T09:00:00.000Z`,
    description: description ?? null,
    hidden: false,
    verified: description !== undefined,
  })
  return [
    event('app_open', 5230, 1240, 0),
    event('enter_product', 1842, 412, 0, 'Opened a product page'),
    event('generate_vision_start', 312, 96, 1),
    event('order_payment_received', 126, 118, 1),
    event('user_finished_signup_be', 94, 94, 2),
  ]
}
