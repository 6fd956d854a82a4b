const PERIOD =
  /\b(?:today|yesterday|(?:this|last|past) (?:week|month|quarter|year|\d+ days|two weeks))\b/i

const DAYS: Record<string, number> = { week: 7, 'two weeks': 14, month: 30, quarter: 90, year: 365 }

/** The range of figures that comes closest to the period a question names. */
export function askedRange(question: string) {
  const words = PERIOD.exec(question)?.[0].toLowerCase()
  if (!words || words === 'today' || words === 'yesterday') return words
  const length = words.replace(/^\w+ /, '')
  const days = DAYS[length] ?? Number.parseInt(length, 10)
  return days >= 1 && days < 1000 ? `last_${days}d` : undefined
}

/** "last 7 days" */
export const rangeInWords = (range: string) =>
  range.replace(/^last_(\d+)d/, 'last $1 days').replaceAll('_', ' ')

/** Says which days were counted where the question names others. */
export function noteOnPeriod(question: string, range: string) {
  const asked = askedRange(question)
  if (!asked || asked === range) return ''
  const words = rangeInWords(range)
  return ` This counts ${words.startsWith('last') ? `the ${words}` : words}, as the page does.`
}
