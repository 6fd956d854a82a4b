import type { InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'

type Insights = z.input<typeof InsightsSchema>

export interface Question {
  question: string
  /** What this question follows up on. */
  priorQuestion?: string | undefined
  priorAnswer?: string | undefined
}

/** A campaign or an ad with its figures. */
export interface NamedRow {
  name: string
  metrics: Insights['totals']
}

const POINTS_BACK = /^(and|what about|how about)\b|\b(it|its|that one|this one)\b/i

/** The campaign or ad that a question names, or points back at when it follows up on another one. */
export function meantRow(
  { question, priorQuestion, priorAnswer }: Question,
  { campaigns, ads }: Insights,
) {
  const rows = [...campaigns, ...ads]
  const own = firstNamed(question, rows)
  if (own || !POINTS_BACK.test(question)) return own
  return firstNamed(priorQuestion, rows) ?? firstNamed(priorAnswer, rows)
}

function firstNamed(text = '', rows: NamedRow[]) {
  const words = text.toLowerCase()
  const placeOf = ({ name }: NamedRow) => words.indexOf(name.toLowerCase())
  return rows
    .filter((row) => placeOf(row) >= 0)
    .toSorted((a, b) => placeOf(a) - placeOf(b) || b.name.length - a.name.length)[0]
}
