import { api } from '../../../core/api/api.ts'
import { useRemote } from '../../../data/entry/use-remote.ts'
import { missionsCopy } from '../missions-copy.ts'
import { parseBullets } from './week-read.ts'

const COPY = missionsCopy.numbers

/** The last seven full days, beside the seven before. */
const WEEK_QUERY = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const
const WHY_QUESTION = 'Why did my sales change this week?'

const readWeek = (signal: AbortSignal) => api.meta.insights(WEEK_QUERY, signal)

async function askWhy() {
  const answer = await api.meta.ask(WEEK_QUERY, WHY_QUESTION)
  return { text: answer.text.trim(), bullets: parseBullets(answer) }
}
const notYet = () => new Promise<never>(() => {})

export const useWeekInsights = () => useRemote(readWeek, COPY.failed)

/** Why the figures moved. The question is asked once, as soon as it may be. */
export const useWhyBullets = (enabled: boolean) =>
  useRemote(enabled ? askWhy : notYet, COPY.whyFailed)
