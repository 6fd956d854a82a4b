import { moneyIn, purchasesIn } from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'

export type Metrics = Insights['totals']

interface FigureKind {
  /**
   * The combinations of ideas that ask for this figure. "cost order" stands for questions such as
   * "What does an order cost me?"
   */
  asked: string
  of: (metrics: Metrics) => number | null | undefined
  write: (value: number, currency: string) => string
  /** `of` is the campaign or ad that the figure is about. Without it, the figure covers all ads. */
  say: (value: string, of?: string) => string
  /** Whether lower is better. */
  isCost?: true
}

const over = (part: number, whole: number) => (whole > 0 ? part / whole : null)
const money = (value: number, currency: string) => moneyIn(currency)(value)
const count = (one: string, many: string) => (value: number) =>
  `${value.toLocaleString('en-US')} ${value === 1 ? one : many}`
const from = (of?: string) => (of ? ` from ${of}` : '')

/** The figures that can answer a question about ads on their own. */
const FIGURES = {
  spend: {
    asked: 'spend, cost, cost spend, sales spend',
    of: ({ spend }) => spend,
    write: money,
    say: (value, of) => (of ? `${of} cost ${value}` : `You spent ${value}`),
  },
  purchases: {
    asked:
      'order, many order, many sales, customer, many customer, many people order, people order, customer many order',
    of: ({ purchases }) => purchases,
    write: purchasesIn,
    say: (value, of = 'Your ads') => `${of} brought ${value}`,
  },
  purchaseValue: {
    asked: 'sales, order value, sales value, people spend',
    of: ({ purchaseValue }) => purchaseValue,
    write: money,
    say: (value, of = 'Your ads') => `${of} brought in ${value}`,
  },
  costPerPurchase: {
    asked:
      'cpa, average cpa, cost cpa, cost order, cost customer, cost sales, order spend, customer spend, average cost order, average cost customer, average order spend',
    of: ({ spend, purchases }) => over(spend, purchases),
    write: money,
    say: (value, of) => `A purchase${from(of)} cost you ${value}`,
    isCost: true,
  },
  cpc: {
    asked: 'cpc, click cost, click spend, average click cost, average cpc',
    of: ({ spend, clicks }) => over(spend, clicks),
    write: money,
    say: (value, of) => `A click${from(of)} cost you ${value}`,
    isCost: true,
  },
  orderValue: {
    asked:
      'basket, average basket, average people spend, average spend customer, average order, average order value, order sales',
    of: ({ purchaseValue, purchases }) => over(purchaseValue, purchases),
    write: money,
    say: (value, of) => `An average purchase${from(of)} was worth ${value}`,
  },
  clicks: {
    asked: 'click, click many, click often, click times, click many people, click people',
    of: ({ clicks }) => clicks,
    write: count('click', 'clicks'),
    say: (value, of = 'Your ads') => `${of} got ${value}`,
  },
  ctr: {
    asked: 'ctr, click rate, click people rate, average ctr',
    of: ({ clicks, impressions }) => over(100 * clicks, impressions),
    write: (value) => `${value.toFixed(2)}%`,
    say: (value, of = 'your ads') => `Of all views of ${of}, ${value} were clicked`,
  },
  cpm: {
    asked: 'cpm, cost cpm, cpm spend, average cpm',
    of: ({ spend, impressions }) => over(1000 * spend, impressions),
    write: money,
    say: (value, of = 'your ads') => `1,000 views of ${of} cost you ${value}`,
    isCost: true,
  },
  impressions: {
    asked: 'shown, often shown, times shown, many shown, times saw, times people saw',
    of: ({ impressions }) => impressions,
    write: count('time', 'times'),
    say: (value, of) => (of ? `${of} was shown ${value}` : `Your ads were shown ${value}`),
  },
  reach: {
    asked: 'people saw, many people saw, saw, many saw',
    of: ({ reach }) => reach,
    write: count('person', 'people'),
    say: (value, of = 'Your ads') => `${of} reached ${value}`,
  },
  frequency: {
    asked: 'frequency, average frequency, often people saw',
    of: ({ frequency }) => frequency,
    write: (value) => `${value.toFixed(2)} times`,
    say: (value, of = 'your ads') => `Each person saw ${of} ${value}`,
  },
  roas: {
    asked: 'roas, average roas',
    of: ({ roas }) => roas,
    write: (value) => `${value.toFixed(2)}x`,
    say: (value, of) =>
      of ? `${of} has a return of ${value}` : `Your ads have a return of ${value}`,
  },
  addToCarts: {
    asked: 'cart, times cart, many cart, many people cart, often cart, people cart',
    of: ({ addToCarts }) => addToCarts,
    write: count('time', 'times'),
    say: (value, of) => `Something was put into a cart ${value}${from(of)}`,
  },
  profit: {
    asked: 'profit, profit sales, order profit',
    of: ({ spend, purchaseValue }) => purchaseValue - spend,
    write: money,
    say: (value, of = 'your ads') => `Before the cost of your goods, ${of} left you ${value}`,
  },
} satisfies Record<string, FigureKind>

export type Figure = keyof typeof FIGURES

export const kindOfFigure = (figure: Figure): FigureKind => FIGURES[figure]

const BY_IDEAS = new Map(
  (Object.keys(FIGURES) as Figure[]).flatMap((figure) =>
    FIGURES[figure].asked.split(', ').map((ideas) => [keyOf(ideas.split(' ')), figure] as const),
  ),
)

/** Returns the figure that a combination of ideas asks for. */
export const figureOfIdeas = (ideas: Iterable<string>) => BY_IDEAS.get(keyOf(ideas))

function keyOf(ideas: Iterable<string>) {
  return [...ideas].toSorted().join(' ')
}
