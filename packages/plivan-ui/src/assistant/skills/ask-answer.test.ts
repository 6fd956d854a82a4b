import type { AskAnswer, AskCard } from '@plivan/contract/records/assistant.ts'
import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answerOf, type AssistantState } from './ask-answer.ts'
import type { ReplyCard } from './reply-card.ts'
import { plainText } from './rich-text.ts'
import { assistantSuggestionsOf } from './suggestions.ts'
import { cardText } from './turns.ts'

const campaign = (name: string, budget = 40) => ({
  id: name,
  name,
  isRunning: true,
  budget,
  spend: 1840,
  purchases: 171,
})

const STATE: AssistantState = {
  platform: 'enterprise',
  support: true,
  campaigns: [campaign('Candles'), campaign('Gifts', 1.1), campaign('Twins'), campaign('Twins')],
  currency: 'USD',
  renders: [libraryItemOf('Sip'), libraryItemOf('Steam')],
  rendersStatus: 'ready',
  rendersError: null,
}

const read = (
  answer: Partial<AskAnswer>,
  message = 'Hello',
  state: Partial<AssistantState> = {},
  mediaAssetId?: string,
) => {
  const { say, card, nextSteps } = answerOf(
    { text: '', ...answer },
    { message, earlier: [], mediaAssetId },
    { ...STATE, ...state },
  )
  return { say: say.map(plainText).join('\n'), card, nextSteps }
}

const CHANGE = { text: 'From the server', lane: 'campaign_change' } as const
const actionsOf = (card?: ReplyCard) => card?.buttons?.flatMap(({ action }) => action ?? [])

test('a lower budget is shown before and after, and the button sets it', () => {
  const { say, card } = read(CHANGE, 'Lower the budget of Candles by 20%')
  expect(say).toContain('lowers its budget from $40 to $32 a day')
  expect(card?.diff).toEqual({ now: '$40 a day', after: '$32 a day' })
  expect(actionsOf(card)).toEqual([{ type: 'budget', campaignId: 'Candles', from: 40, to: 32 }])
})

test.each([
  ['Give Candles $10 more a day', 'What should it spend a day?'],
  ['Set Candles to $40 a day', 'already has $40'],
  ['Lower Candles to $60 a day', 'so $60 would be more'],
  ['Set Candles to $20,000 a day', 'can be up to $10,000'],
  ['Raise the budget of Candles and Gifts', '“Candles” or “Gifts”'],
  ['Upload the teapot to Candles', 'did not find that one'],
  ['How did Candles do?', 'From the server'],
  ['Raise the budget', 'From the server'],
])('"%s" changes nothing and says "%s"', (message, words) => {
  const { say, card } = read(CHANGE, message)
  expect(say).toContain(words)
  expect(actionsOf(card) ?? []).toEqual([])
})

test.each<[string, number, ...string[]]>([
  ['Candles', 50, 'Raise the budget by 25%'],
  ['$50 a day', 50, 'Give Candles $10 more a day'],
  ['$50', 50, 'Change the budget', 'Candles'],
  ['by 10%', 44, 'Raise the budget of Candles'],
  ['Put $60 a day on Candles', 60],
  ['Double the budget of Candles', 80],
  ['Candles budget 50', 50],
  ['cut Candles in half', 20],
  ['Raise Candles by fifteen dollars', 55],
  ['Set Candels to 30, sorry, 50 a day', 50],
  ['Would you be so kind as to raise Candles to $50? Thank you!', 50],
  ['Actually make that $25', 25, 'Set Candles to $30 a day'],
  ['And Candles too', 20, 'Set Gifts to $20 a day'],
  ['No, Candles', 20, 'Set Gifts to $20 a day'],
  ['Candles', 50, 'Raise Gifts and Candles by $10'],
  ['Set Gifts, I mean Candles, to $20', 20],
  ['Set Gifts to $30. No, Candles.', 30],
])('"%s" sets a budget of $%d after %j', (message, to, ...earlier) => {
  const { card } = answerOf(
    { ...CHANGE, laneCampaignId: 'Candles' },
    { message, earlier },
    { ...STATE, campaigns: [campaign('Candles'), campaign('Gifts')] },
  )
  expect(actionsOf(card)).toEqual([{ type: 'budget', campaignId: 'Candles', from: 40, to }])
})

test('a request about a campaign that only the server knows changes no other campaign', () => {
  const answer = { ...CHANGE, laneCampaignId: 'Elsewhere' }
  for (const message of ['Set it to $50 a day', 'Set Candles to $50 a day']) {
    expect(read(answer, message, { openCampaignId: 'Candles' })).toMatchObject({
      say: 'From the server',
      card: undefined,
    })
  }
})

test.each<[string, string, string?]>([
  ['Put it into Candles', 'Steam'],
  ['Put it into Candles', 'Sip', 'Sip'],
  ['Put my newest video into it', 'Sip'],
  ['My newest video: put it into Candles', 'Sip'],
])('after an answer about Steam, “%s” uploads %s, with %s open', (message, creativeId, open) => {
  const question = { message, earlier: [], earlierMediaAssetId: 'Steam' }
  const answer = { ...CHANGE, laneCampaignId: 'Candles', laneMediaAssetId: open }
  const { card } = answerOf(answer, question, STATE)
  expect(actionsOf(card)).toMatchObject([{ creativeId, campaignId: 'Candles' }])
})

test.each([
  ['Put Steam into Candles', 'Steam'],
  ['Put the Gifts video into Candles', 'Gifts'],
  ['For Candles, use the Gifts video', 'Gifts'],
])('in “%s”, the named campaign counts more than the one that the server means', (message, id) => {
  const renders = [...STATE.renders, libraryItemOf('Gifts')]
  const { card } = read({ ...CHANGE, laneCampaignId: 'Gifts' }, message, { renders })
  expect(actionsOf(card)).toMatchObject([{ creativeId: id, campaignId: 'Candles' }])
})

test.each([
  ['by the page', true, 'c3', 'c3'],
  ['by which of them runs', false, undefined, 'c3'],
  ['by nothing, and none changes', true, undefined, undefined],
])('campaigns with the same name are told apart %s', (_, isRunning, openCampaignId, campaignId) => {
  const campaigns = STATE.campaigns.map((one, at) => ({ ...one, id: `c${at}` }))
  campaigns[2] = { ...campaign('Twins'), id: 'c2', isRunning }
  const answer = { ...CHANGE, laneCampaignId: 'c2' }
  const set = { type: 'budget', campaignId, from: 40, to: 50 }
  for (const message of ['Set Twins to $50 a day', 'Actually make that $50']) {
    const { card } = read(answer, message, { campaigns, openCampaignId })
    expect(actionsOf(card) ?? []).toEqual(campaignId ? [set] : [])
  }
})

test('a change is offered for a campaign with a unique name', () => {
  const offered = assistantSuggestionsOf([], STATE.campaigns.toReversed())
  expect(offered.map(({ text }) => text)).toContain('Raise the budget of Gifts')
})

test('a lifetime budget is neither changed like a daily one nor offered', () => {
  const campaigns = [campaign('Winter', 0)]
  const changed = read(CHANGE, 'Set the budget of Winter to $30 a day', { campaigns })
  expect(changed).toMatchObject({ say: expect.stringContaining('Ads Manager'), card: undefined })
  const { say, card } = read(CHANGE, 'Put Steam into Winter', { campaigns })
  expect(actionsOf(card)).toMatchObject([{ campaignId: 'Winter' }])
  expect(say + (card && cardText(card))).not.toContain('$0')
  expect(assistantSuggestionsOf([], campaigns).map(({ kind }) => kind)).not.toContain('budget')
})

test('with one video added and another one named, the assistant asks which', () => {
  const named = read(CHANGE, 'Put Steam into Candles', {}, 'Sip')
  expect(named.say).toBe('Which one do you mean, “Sip” or “Steam”?')
  expect(named.nextSteps).toEqual(['Sip', 'Steam'])
  const chosen = answerOf(
    { ...CHANGE, laneCampaignId: 'Candles' },
    { message: 'Steam', earlier: ['Put Steam into Candles'], mediaAssetId: 'Sip' },
    STATE,
  )
  expect(actionsOf(chosen.card)).toMatchObject([{ creativeId: 'Steam', campaignId: 'Candles' }])
  const { card } = read(CHANGE, 'Put this into Candles', {}, 'Sip')
  expect(actionsOf(card)).toEqual([{ type: 'attach', creativeId: 'Sip', campaignId: 'Candles' }])
  const deleted = read(CHANGE, 'Put this into Candles', {}, 'Deleted')
  expect(deleted).toMatchObject({ say: expect.stringContaining('did not find'), card: undefined })
})

test.each([
  ['What changed? · Scarf', undefined, 'scarf'],
  ['Put “What changed?” into Candles', 'scarf', 'scarf'],
  ['What changed? · Mug', 'older mug', 'older mug'],
])('of videos with the same name, “%s” with %s added means %s', (message, added, creativeId) => {
  const videos = { mug: 'Mug', scarf: 'Scarf', 'older mug': 'Mug' }
  const renders = Object.entries(videos).map(([id, product]) =>
    libraryItemOf(id, { name: 'What changed?', product }),
  )
  const { card } = answerOf(
    { ...CHANGE, laneCampaignId: 'Candles' },
    { message, earlier: ['Put a video into Candles'], mediaAssetId: added },
    { ...STATE, renders },
  )
  expect(actionsOf(card)).toMatchObject([{ creativeId, campaignId: 'Candles' }])
})

test.each([['Put Stop scrolling into Candles'], ['Candles', 'Put Stop scrolling into a campaign']])(
  'a video called “Stop scrolling” is uploaded by “%s” after %j',
  (message, ...earlier) => {
    const renders = [libraryItemOf('Sip'), libraryItemOf('film', { name: 'Stop scrolling' })]
    const answer = { ...CHANGE, laneCampaignId: 'Candles' }
    const { card } = answerOf(answer, { message, earlier }, { ...STATE, renders })
    expect(actionsOf(card)).toMatchObject([{ creativeId: 'film', campaignId: 'Candles' }])
  },
)

test('a video chosen after the campaign was corrected goes into the corrected one', () => {
  const { card } = answerOf(
    { ...CHANGE, laneCampaignId: 'Candles' },
    { message: 'Steam', earlier: ['Put a video into Gifts', 'Candles'] },
    STATE,
  )
  expect(actionsOf(card)).toMatchObject([{ creativeId: 'Steam', campaignId: 'Candles' }])
})

const CARDS: [AskCard, string, ...string[]][] = [
  [
    { kind: 'numbers', title: 'Last week', items: [{ label: 'Sales', value: '$9', delta: '+2%' }] },
    'Last week (From your Meta ads)\nSales: $9 · +2%',
    'Open Data',
  ],
  [
    { kind: 'campaign', name: 'Candles', dailyBudget: 40, roas: 2.456 },
    'Candles (Campaign at Meta)\nBudget: $40 a day\nROAS: 2.46×',
    'Open Campaigns',
  ],
  [{ kind: 'creative', format: 'image' }, '“Hello”', 'Open AI create'],
  [{ kind: 'product', name: ' Mug ' }, '“Make a video ad for Mug”', 'Open AI create'],
  [{ kind: 'open_generate', words: 'A reel' }, '“A reel”', 'Open AI create'],
  [
    {
      kind: 'discount',
      code: 'TEN',
      amountOff: 5,
      currency: 'EUR',
      endsAt: '2026-03-03T10:00:00Z',
    },
    'Code: TEN\nDiscount: €5 off\nEnds: Mar 3, 2026',
    'Not now',
    'Save code',
  ],
  [
    {
      kind: 'facts',
      topic: 'credits',
      title: 'Credits',
      rows: [{ label: 'Left', value: '12' }],
      actions: [
        { kind: 'buy_credits', primary: true },
        { kind: 'change_plan', primary: true },
        { kind: 'see_plans' },
        { kind: 'open_chat', ticketId: ' ' },
      ],
    },
    'Credits\nLeft: 12',
    'Buy credits',
    'See plans',
  ],
  [{ kind: 'credits_short', balance: 3, nextPlan: { name: ' ' } }, '', 'Buy credits'],
  [{ kind: 'support_message', draft: 'Help' }, 'I prepared a message to the support team: Help'],
]

test.each(CARDS)('%j is shown as a card', (card, text, ...buttons) => {
  const { card: drawn = {} } = read({ text: 'Here', card })
  expect(cardText(drawn)).toContain(text)
  expect(drawn.buttons?.map(({ label }) => label) ?? []).toEqual(buttons)
  const primary = drawn.buttons?.filter(({ style }) => style === 'primary') ?? []
  expect(primary.length).toBeLessThanOrEqual(1)
})

test('a discount of a fixed amount is saved as text, without a percentage', () => {
  const { card } = read({ card: { kind: 'discount', code: 'TEN', amountOff: 5, currency: 'EUR' } })
  expect(actionsOf(card)).toContainEqual({
    type: 'discount',
    code: 'TEN',
    pct: 0,
    text: '€5 off · code TEN',
  })
})

test('suggested screens get buttons, the first of them primary, and none twice', () => {
  const openScreens = ['calendar', 'calendar', 'nowhere', 'campaigns', 'library']
  const { card } = read({ text: 'Look there', openScreens })
  expect(card?.buttons?.map(({ label, style }) => `${label} ${style}`)).toEqual([
    'Open Calendar primary',
    'Open Campaigns ghost',
  ])
  const own = read({ card: { kind: 'campaign', name: 'Candles' }, openScreens: ['campaigns'] })
  expect(own.card?.buttons).toHaveLength(1)
})

test('an empty answer offers to write to our team, if the server supports that', () => {
  expect(read({}, 'Why?')).toMatchObject({
    say: 'I have no answer to that.',
    card: { handover: { draft: 'Why?', state: 'offer' } },
  })
  expect(read({}, 'Why?', { support: false }).card).toBeUndefined()
})

test('at most three next steps are kept, and a plain card becomes text', () => {
  const card = { kind: 'plain', title: 'ROAS', body: 'is sales by spend.' } as const
  expect(read({ card, nextSteps: ['a', ' ', 'b', 'c', 'd'] })).toEqual({
    say: 'ROAS is sales by spend.',
    card: undefined,
    nextSteps: ['a', 'b', 'c'],
  })
})
