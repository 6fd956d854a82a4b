import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { LightboxMedia } from '../../kit/media/lightbox.ts'
import { ClampedMarkdown } from '../../kit/text/clamped-text.tsx'
import { textOf } from '../../work/results/json-fields.ts'
import { presentCards, type ResultCard, resultCards } from '../../work/results/result-cards.ts'
import { Cards } from './cards/cards.tsx'
import { resultTasks } from './cards/result-tasks.ts'
import { RESULTS_COPY as COPY } from './results-copy.ts'
import { SUMMARY_TAB, TaskTabs } from './task-tabs.tsx'

interface ResultBodyProps {
  ticketId: string
  result: JsonObject | null
  version: number
  onOpen: (media: LightboxMedia) => void
}

/** The result of one run. An answer to several tasks has a tab for each. */
export function ResultBody({ ticketId, result, version, onOpen }: ResultBodyProps) {
  if (!result) return <p className="text-ink-3">{COPY.noResults}</p>
  const { overview, tasks } = resultTasks(result)
  const draw = (cards: readonly ResultCard[]) => (
    <Cards cards={presentCards(cards)} version={version} onOpen={onOpen} />
  )
  const summary = <ResultSummary result={result} />
  if (tasks.length < 2) {
    return (
      <>
        {summary}
        {draw(resultCards(result))}
      </>
    )
  }
  const content = (
    <>
      {summary}
      {draw(overview)}
    </>
  )
  return (
    <TaskTabs
      ticketId={ticketId}
      tabs={[
        { value: SUMMARY_TAB, label: COPY.tabs.summary, content },
        ...tasks.map(({ task: { index, label }, cards }, at) => ({
          value: `task-${index}`,
          label: COPY.tabs.tab(at + 1, label),
          heading: label,
          content: draw(cards),
        })),
      ]}
    />
  )
}

/** The run's own words about its result. */
export function ResultSummary({ result }: { result: JsonObject | null }) {
  const text = textOf(result?.summary)?.trim()
  return text && <ClampedMarkdown text={text} />
}
