import { ROUTES } from '../../core/routes.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { moneyText, num } from '../../lib/figures.ts'
import { dashUnless } from '../../lib/words.ts'
import { channelNames, firstSendTime } from '../records/flow-words.ts'
import { isAdsFlow, type PageFlow } from '../records/page-flow.ts'
import { eventTitle, triggerPeople } from '../records/panel.ts'
import { isFlowLive, isStored, type RetargetingSnapshot, resultsCurrency } from './snapshot.ts'

const HOME_FLOWS_MAX = 5

/** A flow as Home lists it. */
export interface HomeFlowRow {
  id: string
  name: string
  live: boolean
  badge: string
  ico: IconName
  sub: string
  value: string
  note: string
  route: string
}

/** The live flows, sorted by revenue, followed by some that are off. */
export function homeFlowRows(data: RetargetingSnapshot): HomeFlowRow[] {
  const currency = resultsCurrency(data)
  return data.flows
    .map((flow) => ({ flow, live: isFlowLive(data, flow) }))
    .toSorted((a, b) => Number(b.live) - Number(a.live) || b.flow.recovered - a.flow.recovered)
    .slice(0, HOME_FLOWS_MAX)
    .map(({ flow, live }) => {
      const { id, name, trigger, recovered, back } = flow
      const amount = moneyText(Math.round(recovered), currency)
      return {
        id,
        name,
        live,
        badge: live ? 'Live' : offBadge(data, flow),
        ico: isAdsFlow(flow) ? 'target' : 'mail',
        sub: `${trigger} · ${channelNames(flow)}`,
        value: dashUnless(amount, live && recovered > 0),
        note: live ? `${num(back)} brought back` : 'turn on',
        route: ROUTES.flow(id),
      }
    })
}

function offBadge({ panel }: RetargetingSnapshot, flow: PageFlow) {
  const count = triggerPeople(panel, flow)?.count
  if (count) return `Off · ${num(count)} people`
  return flow.waiting ? `Off · ${num(flow.waiting)} waiting` : 'Off'
}

/** Flows that are ready and have people to write to, but are off. Most people first. */
export const waitingFlows = (data: RetargetingSnapshot) =>
  data.flows
    .flatMap((flow) => {
      const { triggerDef } = flow
      const counted = triggerPeople(data.panel, flow)
      const isWaiting = isStored(flow) && !isAdsFlow(flow) && !isFlowLive(data, flow)
      return isWaiting && triggerDef && counted?.count
        ? {
            flow,
            count: counted.count,
            days: counted.days,
            event: eventTitle({ name: triggerDef.event }),
            when: firstSendTime(data, flow),
          }
        : []
    })
    .toSorted((a, b) => b.count - a.count)

const DISCOUNT = /\b(discount|code|coupon|voucher)\b|\d\s?% off/i

/** Whether the messages of a flow offer a discount. */
export const givesDiscount = ({ steps }: Pick<PageFlow, 'steps'>) =>
  steps.some(
    (step) => 'body' in step && DISCOUNT.test([step.title, step.sub, step.body].flat().join(' ')),
  )
