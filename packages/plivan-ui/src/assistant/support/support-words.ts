import type { SupportConversation } from '@plivan/contract/records/support.ts'
import { SUPPORT_COPY } from './support-copy.ts'

const COPY = SUPPORT_COPY.thread

/** "Today", or a date such as "Mar 3", with the year if it is not the current one. */
export function supportDay(iso: string, now: number) {
  const day = new Date(iso)
  const today = new Date(now)
  if (Number.isNaN(day.getTime())) return ''
  if (day.toDateString() === today.toDateString()) return SUPPORT_COPY.messages.today
  const isOtherYear = day.getFullYear() !== today.getFullYear()
  return day.toLocaleDateString('en-US', {
    month: 'short',
    day: 'numeric',
    ...(isOtherYear && { year: 'numeric' }),
  })
}

/** Where a conversation began: "From the assistant · Plivan plan · from Campaigns". */
export function supportContextLine(
  { from, plan, page, messages }: SupportConversation,
  planName: (id: string) => string,
) {
  const title = page?.title.trim()
  return [
    from === 'assistant' && COPY.fromAssistant,
    plan ? COPY.plan(planName(plan)) : COPY.noPlan,
    title && COPY.sentFrom(title === 'Library' ? COPY.theLibrary : title),
    messages[0]?.screenshotName && COPY.screenshot,
  ]
    .filter(Boolean)
    .join(' · ')
}
