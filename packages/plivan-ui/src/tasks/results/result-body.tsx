import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { type ReactNode, useState } from 'react'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../kit/layout/tabs.tsx'
import type { LightboxMedia } from '../../kit/media/lightbox.ts'
import { ClampedMarkdown } from '../../kit/text/clamped-text.tsx'
import { taskEvents } from '../../work/reading/chat-events.ts'
import { textOf } from '../../work/results/json-fields.ts'
import { presentCards, type ResultCard, resultCards } from '../../work/results/result-cards.ts'
import { Cards } from './cards/cards.tsx'
import { resultTasks } from './cards/result-tasks.ts'
import { RESULTS_COPY as COPY } from './results-copy.ts'

const SUMMARY_TAB = 'summary'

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

/** The run's own summary of its result. */
export function ResultSummary({ result }: { result: JsonObject | null }) {
  const text = textOf(result?.summary)?.trim()
  return text && <ClampedMarkdown text={text} />
}

interface ResultTab {
  value: string
  label: string
  /** The full name of a task, above its results. */
  heading?: string
  content: ReactNode
}

interface TaskTabsProps {
  tabs: readonly ResultTab[]
  ticketId: string
}

/** Shows the results of several tasks, one at a time. */
function TaskTabs({ tabs, ticketId }: TaskTabsProps) {
  const [picked, setPicked] = useState<string | null>(null)
  const shown = tabs.find(({ value }) => value === picked) ?? tabs[0]
  if (!shown) return null

  function pick(value: string) {
    setPicked(value)
    const tab = value === SUMMARY_TAB ? 'summary' : 'task'
    if (value !== shown?.value) taskEvents(ticketId)('result_tab_switched', { tab })
  }

  return (
    <Tabs value={shown.value} onValueChange={pick} className="gap-4">
      <TabsList aria-label={COPY.tabs.label} className="gap-5 overflow-x-auto">
        {tabs.map(({ value, label, heading }) => (
          <TabsTrigger key={value} value={value} title={heading ?? label} className="max-w-52">
            <span className="truncate">{label}</span>
          </TabsTrigger>
        ))}
      </TabsList>
      <TabsContent value={shown.value} className="flex flex-col gap-3">
        {shown.heading && <h3 className="font-semibold">{shown.heading}</h3>}
        {shown.content}
      </TabsContent>
    </Tabs>
  )
}
