import { campaigns as campaignsNow } from '../campaigns/entry/campaigns.ts'
import { loadTree, treeFor, treeReading } from '../campaigns/entry/meta-tree.ts'
import { whereOf } from '../campaigns/entry/where.ts'
import type { ActionNotDone } from '../core/actions/action-result.ts'
import { derive } from '../core/adapters/derive.ts'
import { createQuerySource } from '../core/reads/query-client.ts'
import { CALENDAR_COPY } from './calendar-copy.ts'
import { type CalendarAdapter, createCalendarAdapter } from './month/calendar-adapter.ts'
import { EMPTY_CALENDAR } from './month/calendar-item.ts'
import { createCalendarStore, type PostCard, type SendCard } from './month/calendar-store.ts'
import { campaignSpans } from './month/campaign-span.ts'

/** The shop's calendar: its Meta campaigns and the items that members add in this window. */
export function createRealCalendarAdapter(): CalendarAdapter {
  const store = createCalendarStore(() => EMPTY_CALENDAR)
  const own = createCalendarAdapter(store)
  const tree = createQuerySource(treeFor())
  const campaigns = campaignsNow()

  const { getSnapshot, subscribe } = derive([own, tree, campaigns], () => {
    const snapshot = own.getSnapshot()
    const state = tree.getState()
    const { data: arranged } = campaigns.getSnapshot()
    const routeOf = (campaignId: string) =>
      arranged ? whereOf(arranged, { campaignId }).route : undefined
    return {
      ...snapshot,
      campaigns: state?.data ? campaignSpans(state.data, snapshot.now, routeOf) : [],
      ...treeReading(state),
    }
  })

  return {
    ...own,
    getSnapshot,
    subscribe,
    async load() {
      await Promise.all([loadTree(), campaigns.load()])
      return getSnapshot()
    },
    reset: () => store.reset(),

    // No service sends emails or posts yet, so sending immediately is refused.
    addSend: async (card: SendCard) => (isAtOnce(card) ? refused() : own.addSend(card)),
    addPost: async (card: PostCard) => (isAtOnce(card) ? refused() : own.addPost(card)),
    async sendNow(itemId: string) {
      const item = store.getState().items.find(({ id }) => id === itemId)
      return item?.status === 'scheduled' ? refused() : own.sendNow(itemId)
    },
    sendTest: async () => refused(),
  }
}

const isAtOnce = ({ when }: SendCard | PostCard) => !when || /^right away/i.test(when)

function refused(): ActionNotDone {
  const message = CALENDAR_COPY.cannotSend
  return { ok: false, why: 'refused', message, error: new Error(message) }
}
