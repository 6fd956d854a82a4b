import { money2, moneyText, num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import type { PageFlow } from '../records/page-flow.ts'
import { triggerPeople } from '../records/panel.ts'
import { templateOf } from '../records/templates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { isStored, type RetargetingSnapshot, resultsCurrency } from './snapshot.ts'

const { sources } = RETARGETING_COPY.estimates

/** Explains how an estimate was calculated. */
export interface EstimateNote {
  lines: readonly string[]
  sum: string
  source: string
}

/** The revenue per person that each kind of follow-up brings back, in dollars. */
const BENCHMARK: Readonly<Record<string, number>> = {
  'rt-checkout': 2.6,
  'rt-welcome': 2.05,
  'rt-browse': 0.58,
}
/** The share of recipients who buy. */
const BUYING = { 'rt-back': 0.067, 'rt-winback': 0.05 } as const

const toTen = (amount: number) => Math.round(amount / 10) * 10
const ordersOf = (people: number, share: number) => Math.max(Math.round(people * share), 1)
const aMonth = (amount: string) => `≈ ${amount} a month`

/** The figures behind the estimates of a sample shop. */
const SAMPLE = {
  averageOrder: 32,
  product: { name: 'Sunset Wall Mosaic', price: 240 },
  adReturn: 3.4,
}

/** Explains the estimate for a flow of a sample shop. */
export function flowEstimateNote(
  flows: readonly PageFlow[],
  flow: PageFlow,
  currency?: string,
): EstimateNote {
  const n = flow.waiting ?? 0
  const money = (amount: number) => moneyText(amount, currency)
  const bought = `${num(n)} people × 6.7 in 100 buy`
  if (flow.rate) {
    const line = `${num(n)} people × ${money2(flow.rate, currency)} a person`
    return { lines: [line], sum: aMonth(money(toTen(n * flow.rate))), source: sources.own }
  }
  switch (templateOf(flow)) {
    case 'rt-browse': {
      const rate = BENCHMARK['rt-browse'] ?? 0
      const factor = shopFactor(flows)
      return {
        lines: [
          `${num(n)} people × $${rate.toFixed(2)} a person`,
          `× ${factor.toFixed(1)}: your live flows beat that benchmark`,
        ],
        sum: aMonth(money(toTen(n * rate * factor))),
        source: sources.klaviyo,
      }
    }
    case 'rt-back': {
      const { name, price } = SAMPLE.product
      const orders = ordersOf(n, BUYING['rt-back'])
      return {
        lines: [`${bought} ≈ ${orders} orders`, `${orders} × ${money(price)}, the ${name}`],
        sum: aMonth(money(orders * price)),
        source: sources.backInStock,
      }
    }
    case 'rt-winback': {
      const orders = ordersOf(n, BUYING['rt-winback'])
      const average = SAMPLE.averageOrder
      return {
        lines: [
          `${num(n)} customers × about 5 in 100 come back ≈ ${orders} orders`,
          `${orders} × ${money(average)}, your average order`,
        ],
        sum: aMonth(money(toTen(orders * average))),
        source: sources.winback,
      }
    }
    case 'rt-ads':
      return {
        lines: [
          '$5 a day ≈ $150 a month on ads',
          `× ${SAMPLE.adReturn}, what your Meta ads return`,
        ],
        sum: `≈ ${money(toTen(150 * SAMPLE.adReturn))} in sales a month`,
        source: sources.ads,
      }
    default:
      return {
        lines: ['What it brought back in its last 30 days live'],
        sum: aMonth(money(flow.est ?? 0)),
        source: flow.est ? sources.klaviyo : '',
      }
  }
}

/** The factor by which the sample shop's live flows beat the benchmark. */
function shopFactor(flows: readonly PageFlow[]) {
  const live = flows.filter(({ status, reached }) => status === 'live' && reached > 0)
  const expected = live.reduce(
    (sum, flow) => sum + flow.reached * (BENCHMARK[templateOf(flow)] ?? 0),
    0,
  )
  const real = live.reduce((sum, { recovered }) => sum + recovered, 0)
  return expected > 0 ? Math.max(real / expected, 1) : 1
}

/** Explains an estimate that is based on a count of people. */
export function benchmarkEstimateNote(
  flow: PageFlow,
  count: number,
  currency = 'USD',
): EstimateNote {
  const n = Math.max(count, 0)
  const template = templateOf(flow)
  const rate = BENCHMARK[template]
  // The benchmark is in dollars, and there is no exchange rate to convert it.
  if (rate && currency === 'USD') {
    return {
      lines: [`${num(n)} people × $${rate.toFixed(2)} a person`],
      sum: aMonth(moneyText(toTen(n * rate))),
      source: sources.klaviyo,
    }
  }
  if (template === 'rt-back') {
    return {
      lines: [`${num(n)} people × 6.7 in 100 buy`],
      sum: aMonth(plural(ordersOf(n, BUYING[template]), 'order')),
      source: sources.backInStock,
    }
  }
  if (template === 'rt-winback') {
    return {
      lines: [`${num(n)} customers × about 5 in 100 come back`],
      sum: aMonth(plural(ordersOf(n, BUYING[template]), 'order')),
      source: sources.winback,
    }
  }
  return { lines: [], sum: '', source: '' }
}

/** The estimated monthly revenue of a flow that is off; null if unknown. */
export function estimateOf(data: RetargetingSnapshot, flow: PageFlow) {
  const currency = resultsCurrency(data)
  if (flow.est) return { amount: flow.est, note: flowEstimateNote(data.flows, flow, currency) }
  const count = isStored(flow) ? triggerPeople(data.panel, flow)?.count : null
  if (!count) return null
  const note = benchmarkEstimateNote(flow, count, currency)
  const template = templateOf(flow)
  if (template === 'rt-back' || template === 'rt-winback') {
    const { orders: sold = 0, recovered = 0 } = data.results?.total ?? {}
    // The average order is known only if the flows have sold something.
    if (sold === 0) return null
    const orders = ordersOf(count, BUYING[template])
    const average = recovered / sold
    const amount = toTen(orders * average)
    const line = `${plural(orders, 'order')} × ${money2(average, currency)}, your average order`
    const sum = aMonth(moneyText(amount, currency))
    return { amount, note: { ...note, lines: [...note.lines, line], sum } }
  }
  const amount = note.sum ? toTen(count * (BENCHMARK[template] ?? 0)) : 0
  return amount > 0 ? { amount, note } : null
}
