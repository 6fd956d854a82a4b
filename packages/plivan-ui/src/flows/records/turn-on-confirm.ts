import { ROUTES } from '../../core/routes.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { plural } from '../../lib/words.ts'
import type { RetargetingSnapshot } from '../entry/snapshot.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import type { ArtName } from './art-names.ts'
import {
  dailyBudgetOf,
  firstSend,
  flowPeopleLine,
  stepTitle,
  flowAudienceWords,
} from './flow-words.ts'
import { isAdsFlow, type PageFlow } from './page-flow.ts'

type Row = readonly [label: string, value: string]

interface TurnOnDetails {
  title: string
  sub: string
  first:
    | { kind: 'ad'; label: string; title: string; art: ArtName }
    | { kind: 'message'; label: string; title: string; ico: IconName }
  rows: readonly Row[]
  route: string
}

/** Describes what a flow will do, for the dialog that confirms turning it on. */
export function turnOnConfirm(data: RetargetingSnapshot, flow: PageFlow): TurnOnDetails {
  const { step, timing } = firstSend(flow)
  const runsAds = isAdsFlow(flow)
  const people = flowPeopleLine(data, flow)
  const isText = step?.t === 'sms'
  const budget = dailyBudgetOf(flow, data.ads?.currency)
  return {
    title: `Turn on ${flow.name}`,
    sub: flowAudienceWords(flow),
    first: runsAds
      ? {
          kind: 'ad',
          label: 'First ad · your best reel',
          title: step ? stepTitle(flow, step) : '',
          art: step?.t === 'creative' ? step.art : 'pet',
        }
      : {
          kind: 'message',
          label: `First ${isText ? 'text' : 'email'}`,
          title: step ? `“${stepTitle(flow, step)}”` : 'None yet',
          ico: isText ? 'sms' : 'mail',
        },
    rows: [
      ...row('To', people && runsAds ? `${people} · buyers left out` : people),
      ['When', timing.replace(/^./, (letter) => letter.toUpperCase())],
      ...(runsAds
        ? row('Costs', budget && RETARGETING_COPY.side.budget.costs(budget))
        : row('In all', messagesIn(flow))),
    ],
    route: ROUTES.flow(flow.id),
  }
}

const row = (label: string, value: string): Row[] => (value ? [[label, value]] : [])

/** "2 emails · 1 SMS" */
function messagesIn({ steps }: PageFlow) {
  const emails = steps.filter(({ t }) => t === 'email').length
  const texts = steps.filter(({ t }) => t === 'sms').length
  return [emails && plural(emails, 'email'), texts && `${texts} SMS`].filter(Boolean).join(' · ')
}
