import { type ReactNode, useState } from 'react'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../kit/layout/tabs.tsx'
import { taskEvents } from '../../work/reading/chat-events.ts'
import { RESULTS_COPY } from './results-copy.ts'

const COPY = RESULTS_COPY.tabs

export const SUMMARY_TAB = 'summary'

interface ResultTab {
  value: string
  label: string
  /** The whole name of a task, above what came of it. */
  heading?: string
  content: ReactNode
}

interface TaskTabsProps {
  tabs: readonly ResultTab[]
  ticketId: string
}

/** The parts of an answer to several tasks, one at a time. */
export function TaskTabs({ tabs, ticketId }: TaskTabsProps) {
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
      <TabsList aria-label={COPY.label} className="gap-5 overflow-x-auto">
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
