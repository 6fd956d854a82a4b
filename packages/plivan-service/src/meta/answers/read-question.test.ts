import { expect, test } from 'vitest'
import { readQuestion, readQuestions } from './read-question.ts'

const NAMES = {
  campaigns: [
    { name: 'Gift boxes' },
    { name: 'Fluted vase, always on' },
    { name: 'Discount week' },
  ],
  ads: [{ name: 'Sunday, served' }],
}
const read = (text: string) => readQuestion(text, NAMES, '2026-12-24')

test.each([
  ['How much did we spend last week?', 'spend'],
  ['whats our revnue this month', 'purchaseValue'],
  ['how many sales on friday', 'purchases'],
  ['How much do I pay for one click?', 'cpc'],
  ['What did a customer cost us in November?', 'costPerPurchase'],
  ['How much does a customer spend on average?', 'orderValue'],
  ['And how much was that per order?', 'costPerPurchase'],
  ['What is our click rate?', 'ctr'],
  ['How many people saw my ads?', 'reach'],
  ['How often were my ads shown?', 'impressions'],
  ['Did we spend more than 500 dollars yesterday?', 'spend'],
])('“%s” asks for %s', (text, figure) => {
  expect(read(text)).toMatchObject({ topic: { kind: 'figure', figure }, unread: [] })
})

test.each([
  ['Which campaign has the cheapest orders?', 'costPerPurchase', 'campaigns', true],
  ['Which ad has the best click rate?', 'ctr', 'ads', false],
  ['worst campaign by roas', 'roas', 'campaigns', true],
  ['What was our best day?', 'purchaseValue', 'byDay', false],
  ['Which product sold best?', 'purchases', 'products', false],
  ['Which product earned the most?', 'purchaseValue', 'products', false],
])('“%s” asks which one stands out', (text, figure, among, isLeast) => {
  expect(read(text).topic).toEqual({ kind: 'rank', figure, among, isLeast })
})

test.each([
  ['Which campaigns lost money?', 'losers'],
  ['Which ads cost more than they bring in?', 'losers'],
  // Ads that are off cannot be paused.
  ['Which ads that lose money should I stop?', 'pause'],
  ['How old are my customers?', 'people'],
  // No answer lists the actual cost of each day.
  ['What do my ads cost per day?', 'budget'],
])('“%s” is about %s', (text, kind) => {
  expect(read(text)).toMatchObject({ topic: { kind }, unread: [] })
})

test.each([
  ['How much did we spend on radio?', 'radio'],
  ['How much will we spend next week?', 'next week'],
  ['How many orders without Gift boxes?', 'without'],
  ['How many orders came from Canada?', 'canada'],
  ['How much did we spend until the 15th?', 'until'],
  ['What is my conversion rate?', 'conversion'],
  ['Which weekday sells best?', 'weekday'],
  // It is unclear which days are meant.
  ['Sales compared with September?', 'September'],
  ['How much did we sell on February 31?', 'february 31'],
  ['How much did we spend per day?', 'How much did we spend per day'],
])('“%s” is not answered, because “%s” is not understood', (text, unread) => {
  expect(read(text).unread).toEqual([unread])
})

test.each([
  ['Spend yesterday, and orders?', ['spend 2026-12-23', 'purchases 2026-12-23']],
  ['What did we spend today and on Monday?', ['spend 2026-12-24', 'spend 2026-12-21']],
  ['Orders on Monday, sorry, on Tuesday', ['purchases 2026-12-22']],
  [
    'Hello, what did we spend yesterday, and which ad sold best? Thank you!',
    ['spend 2026-12-23', 'purchases 2026-12-23'],
  ],
  [
    'Which ad sold best, and what did we spend today?',
    ['purchases 2026-12-24', 'spend 2026-12-24'],
  ],
  ['How many clicks today, and which ad got the most?', ['clicks 2026-12-24']],
  ['What did Gift boxes and Discount week cost yesterday?', ['spend 2026-12-23']],
])('“%s” asks for %j', (text, asked) => {
  const told = readQuestions(text, NAMES, '2026-12-24').map(
    ({ topic, days }) => `${topic && 'figure' in topic && topic.figure} ${days?.since}`,
  )
  expect(told).toEqual(asked)
})

test('the page’s question why sales fell compares with the same weekday a week before', () => {
  const question = 'Why did sales fall 37% yesterday compared with last Wednesday?'
  expect(read(question)).toMatchObject({
    topic: { kind: 'change', figure: 'purchaseValue' },
    days: { since: '2026-12-23' },
    against: { since: '2026-12-16' },
    unread: [],
  })
})

test('names are recognised first, whatever words they contain', () => {
  expect(read('What did “Sunday, served” cost?')).toMatchObject({
    names: ['Sunday, served'],
    days: undefined,
    unread: [],
  })
  expect(read('How did Discount week do?')).toMatchObject({ names: ['Discount week'], unread: [] })
  expect(read('Orders of the fluted vase campaign?').names).toEqual(['Fluted vase, always on'])
  expect(read('fluted vase clicks').names).toEqual(['Fluted vase, always on'])
})

test.each([
  ['How is Look closer doing?', ['look closer (dec 31)']],
  ['What did the 20% off ad cost?', ['20 off (dec 31)']],
  ['How are our ads doing?', []],
  ['How is my advert doing?', []],
])('“%s” asks about the published ads %j', (text, named) => {
  const ads = ['look closer', '20 off', 'our ads'].map((title) => ({ name: `${title} (dec 31)` }))
  const { names, unread } = readQuestion(text, { campaigns: [], ads }, '2027-01-05')
  expect({ names, unread }).toEqual({ names: named, unread: [] })
})

test('an everyday word means a campaign only where it is written as a name', () => {
  const names = { campaigns: [{ name: 'Sales' }], ads: [] }
  const namesIn = (text: string) => readQuestion(text, names, '2026-12-24').names
  expect(['Why did sales fall?', 'Sales yesterday?', 'What did Sales cost?'].map(namesIn)).toEqual([
    [],
    [],
    ['Sales'],
  ])
})

test.each([
  ['how did the january sale do?', ['January sale'], undefined],
  ['january sales?', [], '2027-01-01'],
])('“%s” asks about the campaigns %j', (text, named, since) => {
  const campaigns = [{ name: 'January sale' }]
  const { names, days } = readQuestion(text, { campaigns, ads: [] }, '2027-01-05')
  expect({ names, since: days?.since }).toEqual({ names: named, since })
})

test.each([
  ['How much did we spend in kroner?', []],
  ['How many kr did Gift boxes cost?', []],
  ['How much did we spend in euros?', ['euros']],
  // This question asks for a return, so the currency matters.
  ['How much did we earn per krone?', ['krone']],
])('in an account that counts in kroner, “%s” leaves %j unread', (text, unread) => {
  const names = { ...NAMES, currency: 'DKK' }
  expect(readQuestion(text, names, '2026-12-24')).toMatchObject({
    topic: { kind: 'figure' },
    unread,
  })
})

test.each([
  ['Compare Gift boxes with Discount week', undefined],
  ['Spend of Gift boxes vs Discount week yesterday', '2026-12-23'],
])('“%s” asks about both campaigns', (text, since) => {
  const both = { names: ['Gift boxes', 'Discount week'], against: undefined, unread: [] }
  expect(read(text)).toMatchObject(both)
  expect(read(text).days?.since).toBe(since)
})

test.each([
  ['Did we sell more today than yesterday?', 'purchaseValue 2026-12-24 2026-12-23'],
  ['Was November better than October?', 'undefined 2026-11-01 2026-10-01'],
  ['Are we doing better than last month?', 'undefined 2026-12-01 2026-11-01'],
  ['Sales compared with Friday?', 'purchaseValue 2026-12-24 2026-12-18'],
  ['Why did we sell less last week?', 'purchaseValue 2026-12-14 undefined'],
  ['Did we spend more last week than the week before?', 'spend 2026-12-14 undefined'],
])('“%s” compares days: %s', (text, compared) => {
  const { topic, days, against, unread } = read(text)
  const figure = topic && 'figure' in topic ? topic.figure : undefined
  expect(unread).toEqual([])
  expect(`${figure} ${days?.since} ${against?.since}`).toBe(compared)
})

test.each([
  ['Are we doing better than last month?', '2026-12-31', '2026-12-01 2026-11-01'],
  ['Is this December better than last December?', '2026-12-31', '2026-12-01 2025-12-01'],
  ['Was January better than last January?', '2027-02-01', '2027-01-01 2026-01-01'],
])('“%s”, asked on %s, compares months: %s', (text, today, compared) => {
  const { days, against, unread } = readQuestion(text, NAMES, today)
  expect(unread).toEqual([])
  expect(`${days?.since} ${against?.since}`).toBe(compared)
})
