import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import { api } from '../../core/api/api.ts'
import { insightsFields } from '../../core/api/query.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { insightsOf } from '../reads/insights.ts'
import { type AskResult, askFailed, askResultOf } from './ask-result.ts'

/**
 * Asks the service about the numbers on screen. `prior` is the answer that the question follows up.
 * A question that was answered about the same numbers gets the same answer.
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
    // "And what did it cost?" may have been asked of two campaigns.
    prior?.question,
    prior?.text,
  ]
  const fromCache = queryClient.getQueryData(queryKey) !== undefined
  try {
    const answer = await queryClient.fetchQuery({
      queryKey,
      queryFn: () =>
        api.meta.ask(
          query,
          question,
          prior && { priorQuestion: prior.question, priorAnswer: prior.text },
        ),
      staleTime: Infinity,
      gcTime: Infinity,
    })
    return { ...askResultOf(question, answer, figures?.data), fromCache }
  } catch (error) {
    return askFailed(question, errorMessage(error))
  }
}
