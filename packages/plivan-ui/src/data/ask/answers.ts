import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import { api } from '../../core/api/api.ts'
import { insightsFields } from '../../core/api/query.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { refreshAfterMs } from '../figures/filters.ts'
import { insightsOf } from '../reads/insights.ts'
import { type AskResult, askFailed, askResultOf } from './ask-result.ts'

/**
 * Asks the service about the numbers on screen. `prior` is the answer that the question follows up.
 * Reuses a recent answer to the same question about the same numbers.
 */
export async function askAbout(
  query: InsightsQuery,
  question: string,
  prior?: AskResult,
): Promise<AskResult> {
  const figures = queryClient.getQueryState<Insights>(insightsOf(query).queryKey)
  const queryKey = [
    'meta-answers',
    insightsFields(query),
    figures?.dataUpdatedAt,
    question,
    // "And what did it cost?" may follow questions about different campaigns.
    prior?.question,
    prior?.text,
  ]
  let fromCache = true
  try {
    const answer = await queryClient.fetchQuery({
      queryKey,
      queryFn() {
        fromCache = false
        const earlier = prior && { priorQuestion: prior.question, priorAnswer: prior.text }
        return api.meta.ask(query, question, earlier)
      },
      // The question may be about today, whatever range the page shows.
      staleTime: refreshAfterMs('today'),
      gcTime: Infinity,
    })
    return { ...askResultOf(question, answer, figures?.data), fromCache }
  } catch (error) {
    return askFailed(question, errorMessage(error))
  }
}
