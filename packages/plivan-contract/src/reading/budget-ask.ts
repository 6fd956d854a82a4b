import { amountOf, MONEY_SIGN, plainMoney } from '../money.ts'

/** A number in a message. */
interface Mention {
  value: number
  unit: 'percent' | 'money' | 'bare'
  /** The word before the number. */
  lead: 'to' | 'by' | 'at' | 'from' | 'add' | null
}

export type BudgetDirection = 'up' | 'down'

/** The change to a budget that a message asks for. */
export type BudgetAsk =
  | { kind: 'unclear' }
  /** The message names no amount, as in "Lower the budget". */
  | { kind: 'amount'; direction: BudgetDirection | null }
  /** "Raise the budget" without an amount raises it by a quarter. */
  | { kind: 'quarter' }
  | { kind: 'to'; amount: number; direction: BudgetDirection | null }
  | { kind: 'by'; amount: number; direction: BudgetDirection }
  | { kind: 'percent'; percent: number; direction: BudgetDirection }

const UNCLEAR: BudgetAsk = { kind: 'unclear' }

const UP =
  /\b(?:up|more|higher|add(?:ing)?|rais(?:e|ing)|increas(?:e|ing)|grow(?:ing)?|boost|bump)\b/i
const DOWN =
  /\b(?:down|less|lower(?:ing)?|reduc(?:e|ing)|decreas(?:e|ing)|cut|drop|smaller|shrink)\b/i

export function budgetAskIn(message: string): BudgetAsk {
  const [up, down] = [UP.test(message), DOWN.test(message)]
  const direction = up ? 'up' : down ? 'down' : null
  const mentions = mentionsIn(message)
  if ((up && down) || !mentions || mentions.length > 2) return UNCLEAR
  const [first, second] = mentions
  if (!first) return askWithoutNumber(message, direction)
  return second ? fromTo(first, second, direction) : askOf(first, direction)
}

function askWithoutNumber(message: string, direction: BudgetDirection | null): BudgetAsk {
  if (DOUBLE.test(message)) return { kind: 'percent', percent: 100, direction: 'up' }
  if (HALF.test(message)) return { kind: 'percent', percent: 50, direction: direction ?? 'down' }
  return direction === 'up' ? { kind: 'quarter' } : { kind: 'amount', direction }
}

const DOUBLE = /\b(?:double|doubling|twice)\b/i
const HALF = /\b(?:half|halve|halving)\b/i

/** Rewrites "+10%" as "up by 10%", and "to about 40" as "to 40". */
const WRITTEN = [
  [new RegExp(String.raw`(?:^| )\+ ?(?=${MONEY_SIGN}?\d)`, 'gu'), ' up by '],
  [new RegExp(String.raw`\b(?:like|about|around|maybe|say) (?=${MONEY_SIGN}?\d)`, 'gu'), ''],
] as const
const BARE_AMOUNT = new RegExp(
  String.raw`(?<!\b(?:to|by|at|from|add|adding) )(?<![\p{Sc}\p{L}\d.,])${MONEY_SIGN}?\d`,
  'u',
)

/**
 * Prepares the words of an order for reading. An amount alone, as in "Gift boxes 50", is the new
 * budget.
 */
export function normalizeBudgetOrder(said: string) {
  const words = WRITTEN.reduce((all, [sign, meant]) => all.replace(sign, meant), said)
  return likelyAsk(words)?.kind === 'to' ? words.replace(BARE_AMOUNT, 'to $&') : words
}

/** What an unclear message with one amount most likely means. The operator has to confirm it. */
export function likelyAsk(message: string): Extract<BudgetAsk, { kind: 'by' | 'to' }> | null {
  const [up, down] = [UP.test(message), DOWN.test(message)]
  const [mention, other] = mentionsIn(message) ?? []
  if (!mention || other || mention.unit === 'percent' || mention.value <= 0 || (up && down)) {
    return null
  }
  const amount = mention.value
  if (up || down) return { kind: 'by', amount, direction: up ? 'up' : 'down' }
  return { kind: 'to', amount, direction: null }
}

/** "from $40 to $55" */
const fromTo = (first: Mention, second: Mention, direction: BudgetDirection | null): BudgetAsk =>
  first.lead === 'from' &&
  second.lead === 'to' &&
  first.unit !== 'percent' &&
  second.unit !== 'percent' &&
  second.value > 0
    ? { kind: 'to', amount: second.value, direction }
    : UNCLEAR

function askOf({ value, unit, lead }: Mention, direction: BudgetDirection | null): BudgetAsk {
  if (value <= 0) return UNCLEAR
  if (unit === 'percent') {
    const isTooMuch = direction === 'down' && value >= 100
    return direction && (lead === 'by' || !lead) && !isTooMuch
      ? { kind: 'percent', percent: value, direction }
      : UNCLEAR
  }
  if (lead === 'by' || lead === 'add') {
    const fits = direction && (lead === 'by' || direction === 'up')
    return fits ? { kind: 'by', amount: value, direction } : UNCLEAR
  }
  if (lead === 'to' || lead === 'at') return { kind: 'to', amount: value, direction }
  // With a direction, as in "$10 more a day", the amount may be the difference or the new budget.
  return unit === 'money' && !lead && !direction
    ? { kind: 'to', amount: value, direction }
    : UNCLEAR
}

const AMOUNT = new RegExp(String.raw`(?<![\d.,])(${MONEY_SIGN})?(\d[\d.,]*(?<![.,]))`, 'gu')
const PERCENT_AFTER = /^ ?(?:%|(?:percent|pct)\b)/i
const LEAD = /\b(to|by|at|from|add|adding)\s*$/iu
const LEADS: Record<string, Mention['lead']> = {
  to: 'to',
  by: 'by',
  at: 'at',
  from: 'from',
  add: 'add',
  adding: 'add',
}

/** Reads the numbers of a message; null when one of them could mean several things. */
function mentionsIn(said: string): Mention[] | null {
  const message = plainMoney(said)
  const mentions = [...message.matchAll(AMOUNT)].map(
    ({ 0: written, 1: sign, 2: sum = '', index }) =>
      mentionOf(sum, sign, message.slice(0, index), message.slice(index + written.length)),
  )
  const read = mentions.filter((mention) => mention !== null)
  return read.length === mentions.length ? read : null
}

function mentionOf(
  sum: string,
  sign: string | undefined,
  before: string,
  after: string,
): Mention | null {
  // "$1,00" may be a typo, but "€1,00" is one euro.
  const value = numberOf(sum) ?? (sign && !POINT_SIGN.test(sign) ? amountOf(sum) : undefined)
  // "-$50" is not a budget, but a dash between spaces only separates words.
  const isStuck = /(?:[\p{L}\p{Sc}]|(?<!\S)[-−])$/u.test(before) || /^\p{L}/u.test(after)
  const percent = PERCENT_AFTER.test(after)
  if (value === undefined || isStuck || (sign && percent)) return null
  const lead = LEADS[LEAD.exec(before)?.[1]?.toLowerCase() ?? ''] ?? null
  return { value, unit: percent ? 'percent' : sign ? 'money' : 'bare', lead }
}

/** Signs of currencies that always use a decimal point. */
const POINT_SIGN = /[$£¥]/

/** Commas group digits and a dot starts the decimals, of which money has two at most. */
const numberOf = (written: string) =>
  /^(?:\d+|\d{1,3}(?:,\d{3})+)(?:\.\d{1,2})?$/.test(written)
    ? Number(written.replaceAll(',', ''))
    : undefined
