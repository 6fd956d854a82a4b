import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { judgedFrom, type NamedRow } from './figures-in-words.ts'
import { kindOfFigure } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import type { Level, Topic } from './read-question.ts'

const dayNames = new Intl.DateTimeFormat('en-US', {
  weekday: 'long',
  month: 'long',
  day: 'numeric',
  timeZone: 'UTC',
})
const rowsOf = (level: Level, insights: Insights): NamedRow[] =>
  level === 'byDay'
    ? insights.byDay.map(({ at, metrics }) => ({ name: dayNames.format(new Date(at)), metrics }))
    : insights[level]
const LEVEL_WORDS = { campaigns: 'campaigns', ads: 'ads', byDay: 'days' }

/** The campaign, ad or day with the highest or lowest figure, and the next two. */
export function standOut(
  { figure, among, isLeast }: Extract<Topic, { kind: 'rank' }>,
  insights: Insights,
  when: string,
): InsightsReply {
  const { of, write, say } = kindOfFigure(figure)
  const { currency } = insights
  // A single purchase makes a small sum look splendid.
  const from = figure === 'roas' ? judgedFrom(currency) : 0
  const [first, ...others] = rowsOf(among, insights)
    .filter(({ metrics }) => metrics.spend > from && of(metrics))
    .toSorted(
      (a, b) =>
        ((of(b.metrics) ?? 0) - (of(a.metrics) ?? 0)) * (isLeast ? -1 : 1) ||
        a.metrics.spend - b.metrics.spend,
    )
  if (!first) {
    const { spend, purchases } = insights.totals
    if (spend === 0) return { text: `No ads ran ${when}.`, bullets: [] }
    const text =
      purchases === 0 ? `Your ads sold nothing ${when}.` : `None has spent enough ${when} to tell.`
    return { text, bullets: [] }
  }
  const valueOf = ({ metrics }: NamedRow) => write(of(metrics) ?? 0, currency)
  const place = `the ${isLeast ? 'least' : 'most'} of all ${LEVEL_WORDS[among]}`
  return {
    text: `${say(`**${valueOf(first)}**`, `**${first.name}**`)}, ${place} ${when}.`,
    bullets: others.slice(0, 2).map((row) => `**${row.name}**: ${valueOf(row)}`),
  }
}
