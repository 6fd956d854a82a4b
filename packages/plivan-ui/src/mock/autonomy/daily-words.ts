import { specRoute } from '../../core/legacy-address.ts'
import { firstMessage } from '../../flows/entry/first-message.ts'
import { findFlow, type RetargetingSnapshot } from '../../flows/entry/snapshot.ts'
import type { DailyItem } from '../../suggestions/marks/daily-item.ts'
import type { Receipt } from '../../suggestions/marks/done-log.ts'
import { SUGGESTIONS_COPY } from '../../suggestions/suggestions-copy.ts'
import { campaignById, type MockAccount } from '../campaigns/campaigns-store.ts'
import { mockProducts } from '../shop/products.ts'
import type { MockDailyItem } from './daily-items.ts'

const { receipt: RECEIPT, flow: FLOW } = SUGGESTIONS_COPY

/** The data from which the texts are built. */
export interface DailyContext {
  campaigns: Pick<MockAccount, 'campaigns' | 'creatives'>
  retargeting: Pick<RetargetingSnapshot, 'flows'>
  sale: { text: string }
}

type Words<Field extends 'willDo' | 'receipt' | 'doneText'> = NonNullable<DailyItem[Field]>

/** The daily budget and the cost per order that the picks mention, in dollars. */
const BUDGET = 12
const COST = 6.1
/** When the flows in these picks send their first message. */
const SOON = 'within the hour'
/** From this daily budget on, the account's own limit has to be raised too. */
const ACCOUNT_CAP = 15

export const productOf = (wanted: string) => mockProducts.find(({ id }) => id === wanted)

export const countOf = (kind: 'video' | 'image') => (kind === 'video' ? 2 : 4)

const names = ({ campaigns }: DailyContext, item: { campaignId: string; creativeId?: string }) => {
  const campaign = campaignById(campaigns, item.campaignId)
  const creative = campaigns.creatives.find(({ id }) => id === item.creativeId)
  return { campaign, name: campaign?.name ?? '', title: creative?.title ?? '' }
}

/** What a pick changes, and what it leaves unchanged. */
export function willDo(item: MockDailyItem, context: DailyContext): Words<'willDo'> {
  switch (item.kind) {
    case 'video':
      return {
        does: [
          OPENS_NEW_CHAT,
          'The agent asks what it needs and shows the plan before it spends credits',
          item.get,
        ],
        wont: [
          'Nothing is posted and no ad money is spent',
          'It waits in your Library until you upload it',
        ],
      }
    case 'image':
      return {
        does: [OPENS_NEW_CHAT, item.get],
        wont: ['Nothing is posted', 'You pick the campaign or the post yourself'],
      }
    case 'flow': {
      const flow = findFlow(context.retargeting, item.flow)
      const people = flow ? ` for the ${flow.waiting ?? 0} people waiting` : ''
      return {
        does: [
          `Turns on ${flow?.name ?? 'the flow'}${people}`,
          `The first message goes out ${SOON}`,
          item.get,
        ],
        wont: FLOW.wont,
      }
    }
    case 'campaign': {
      const { name, title } = names(context, item)
      return {
        does: [`Adds “${title}” to ${name} at $8 a day`, 'Meta reviews it within about an hour'],
        wont: ['No change to your other campaigns or budgets', 'You can pause it from Campaigns'],
      }
    }
    case 'budget': {
      const { name } = names(context, item)
      return {
        does: [
          'Shows the before → after first: nothing changes until you approve',
          `Raises ${name} from $${BUDGET} to $${item.to} a day`,
        ],
        wont: ['No change to the creatives or who sees them', 'You can lower it again at any time'],
      }
    }
  }
}

const OPENS_NEW_CHAT = 'Opens a new chat with the request written for you'

/** What a pick changes, with the old value, the new value and the reason. */
export function receiptOf(item: MockDailyItem, context: DailyContext): Receipt {
  switch (item.kind) {
    case 'budget':
      return budgetReceipt(item, context)
    case 'flow':
      return flowReceipt(item, context)
    case 'campaign':
      return campaignReceipt(item, context)
    case 'video':
    case 'image':
      return creativesReceipt(item, context)
  }
}

type PickOf<Kind> = Extract<MockDailyItem, { kind: Kind }>

function budgetReceipt(item: PickOf<'budget'>, context: DailyContext): Receipt {
  const { to } = item
  const aDay = (budget: number) => RECEIPT.aDay(`$${budget}`)
  const aWeek = (budget: number) => RECEIPT.about(`$${budget * 7}`)
  const orders = (budget: number) => RECEIPT.about(String(Math.round((budget * 7) / COST)))
  return {
    title: RECEIPT.budget(false, names(context, item).name),
    rows: [
      [RECEIPT.dailyBudget, aDay(BUDGET), aDay(to)],
      [RECEIPT.spendAWeek, aWeek(BUDGET), aWeek(to)],
      ['Orders a week', orders(BUDGET), `${orders(to)} at $6.10 each`],
    ],
    evidence:
      'Hit its $12 cap by 4 pm on 5 of the last 7 days · $6.10 per order · 24 orders in 30 days',
    flagged:
      to > ACCOUNT_CAP
        ? `The ad account spend cap is $${ACCOUNT_CAP} a day: it is raised with this`
        : null,
    applies: RECEIPT.withinTheHour,
  }
}

function flowReceipt(item: PickOf<'flow'>, { retargeting }: DailyContext): Receipt {
  const flow = findFlow(retargeting, item.flow)
  return {
    title: FLOW.title(flow?.name ?? item.flow),
    rows: [
      [FLOW.flow, FLOW.off, FLOW.live],
      [FLOW.firstMessage, '-', flow ? firstMessage(flow) : ''],
      [FLOW.who, '-', `${flow?.waiting ?? 0} people waiting`],
      [FLOW.expected, '-', item.get.split(' · ').at(-1) ?? ''],
    ],
    evidence: item.why,
    flagged: item.discount ? FLOW.discount : null,
    applies: FLOW.applies(SOON),
  }
}

function campaignReceipt(item: PickOf<'campaign'>, context: DailyContext): Receipt {
  const { campaign, name, title } = names(context, item)
  const { budget = 0, creatives = 0 } = campaign ?? {}
  return {
    title: `Run ${title} in ${name}`,
    rows: [
      [
        `Creatives in ${name}`,
        creatives === 1 ? '1 image' : String(creatives),
        `${creatives + 1} · + ${title}`,
      ],
      ['Placement', '-', 'Reels'],
      [
        RECEIPT.dailyBudget,
        RECEIPT.aDay(`$${budget}`),
        `${RECEIPT.aDay(`$${budget}`)} · unchanged`,
      ],
      [FLOW.expected, '-', '≈ 1 order a day at $6.10'],
    ],
    evidence: `${title} has your best cost per order ($6.10) · ${name} has no video yet`,
    flagged: null,
    applies: 'Meta reviews it within about an hour',
  }
}

function creativesReceipt(item: PickOf<'video' | 'image'>, { sale }: DailyContext): Receipt {
  const { kind, theme, why } = item
  const name = productOf(item.productId)?.name ?? ''
  return {
    title: `${countOf(kind)} ${kind}s drafted for the ${name}`,
    rows: [
      ['Product', '-', name],
      ['Theme', '-', theme === 'trend' ? '“Hands holding it” trend' : 'Valentine’s'],
      ['Layout', '-', kind === 'video' ? '9:16 · 0:15' : '1:1'],
      ['Text on it', '-', theme === 'valentines' ? sale.text : 'None'],
    ],
    evidence: why,
    flagged: null,
    applies: 'Saved to your Library · nothing posts or runs by itself',
    kind,
  }
}

/** The text that a pick shows once it is done, with a link to the result. */
export function doneText(item: MockDailyItem): Words<'doneText'> {
  switch (item.kind) {
    case 'flow':
      return {
        text: FLOW.done(SOON),
        link: FLOW.open,
        route: specRoute(`#retargeting/${item.flow}`),
      }
    case 'budget':
      return { text: `Budget raised to $${item.to} a day`, ...CAMPAIGNS }
    case 'campaign':
      return { text: 'Campaign created · Meta is learning', ...CAMPAIGNS }
    case 'video':
    case 'image':
      return {
        text: 'Done · in your Library',
        link: 'Open Library',
        route: specRoute('#marketing/library'),
      }
  }
}

const CAMPAIGNS = { link: 'Open Campaigns', route: specRoute('#marketing/campaigns') }
