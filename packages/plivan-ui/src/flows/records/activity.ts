import type { FlowSend } from '@plivan/contract/records/flow.ts'
import { usdShort } from '../../lib/figures.ts'
import { clockTime } from '../../lib/format-time.ts'
import { initialsOf } from '../../lib/initials.ts'
import { DAY } from '../../lib/times.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import type { PageFlow } from './page-flow.ts'

const COPY = RETARGETING_COPY.activity

/** A row in the list of recently sent messages. */
export interface ActivityRow {
  key: string
  /** When the message was sent, in words. */
  t: string
  ini: string
  who: string
  /** The flow's id. */
  flow: string
  flowName: string
  step: string
  result: string
  tone: 'green' | 'neutral'
}

interface RowOptions {
  now: number
  /** Whether messages are only recorded and not sent, so that they have no results. */
  recording: boolean
  /** The message's flow, if known. Used to number the flow's emails. */
  flow?: PageFlow
}

export function activityRowOf(send: FlowSend, { now, recording, flow }: RowOptions): ActivityRow {
  const { id, flowId, flowName, toAddress, sentAt, createdAt, order } = send
  return {
    key: id,
    t: activityTimeOf(sentAt ?? createdAt, now),
    // The last two digits tell phone numbers apart.
    ini: toAddress.includes('@')
      ? initialsOf(toAddress.split(/[@.]/, 2).join(' '))
      : toAddress.slice(-2),
    who: toAddress,
    flow: flowId,
    flowName,
    step: stepLine(send, flow),
    result: recording ? COPY.results.logged : sendResultOf(send),
    tone: order && !recording ? 'green' : 'neutral',
  }
}

/** "Email 2": the second email of its flow. */
function stepLine({ channel, stepIndex }: FlowSend, flow?: PageFlow) {
  if (channel === 'sms') return COPY.step.sms
  const before = flow?.steps.slice(0, (stepIndex ?? 0) + 1) ?? []
  const place = before.filter(({ t }) => t === 'email').length
  return channel === 'email' ? COPY.step.email(Math.max(place, 1)) : COPY.step.other
}

/** The result of a message. An order, a click or an open takes precedence over the delivery. */
export function sendResultOf(
  send: Pick<FlowSend, 'status' | 'order' | 'clickedAt' | 'openedAt' | 'deliveredAt'>,
) {
  const { results } = COPY
  if (send.order) return results.bought(usdShort(send.order.total, send.order.currency))
  switch (send.status) {
    case 'logged':
      return results.logged
    case 'bounced':
      return results.bounced
    case 'complained':
    case 'suppressed':
      return results.unsubscribed
    case 'failed':
      return results.failed
    case 'skipped':
      return results.skipped
  }
  if (send.clickedAt) return results.clicked
  if (send.openedAt) return results.opened
  return send.status === 'delivered' || send.deliveredAt ? results.delivered : results.sent
}

/** "9:05", "Yest 23:40", "Nov 3 9:05"; empty for a time that cannot be read. */
export function activityTimeOf(iso: string, now: number) {
  const time = new Date(iso)
  if (Number.isNaN(time.getTime())) return ''
  const clock = clockTime(iso)
  const day = time.toDateString()
  if (day === new Date(now).toDateString()) return clock
  // Counting back from noon gives the day before even if the clocks changed at night.
  const noon = new Date(now).setHours(12, 0, 0, 0)
  if (day === new Date(noon - DAY).toDateString()) return `Yest ${clock}`
  return `${time.toLocaleDateString('en-US', { month: 'short', day: 'numeric' })} ${clock}`
}
