import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../../core/api/api.ts'
import { useRemote } from '../../../data/entry/use-remote.ts'
import { missionsCopy } from '../missions-copy.ts'
import { parseBullets } from './week-read.ts'

const COPY = missionsCopy.numbers

/** The last seven full days, compared with the seven before. */
const WEEK_QUERY = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const

const week = queryOptions({
  queryKey: ['mission-week'],
  queryFn: ({ signal }) => api.meta.insights(WEEK_QUERY, signal),
})

const why = queryOptions({
  queryKey: ['mission-why'],
  async queryFn() {
    const answer = await api.meta.ask(WEEK_QUERY, NUMBER_QUESTIONS.whyWeek)
    return { text: answer.text.trim(), bullets: parseBullets(answer) }
  },
  // Keeps one answer while the mission is open.
  staleTime: Infinity,
  gcTime: 0,
  refetchOnWindowFocus: false,
})

export const useWeekInsights = () => useRemote(week, COPY.failed)

/** Why the figures moved. The question is asked once, as soon as `enabled` is true. */
export const useWhyBullets = (enabled: boolean) => useRemote({ ...why, enabled }, COPY.whyFailed)
