import { Fragment } from 'react'
import { cn } from '../../lib/cn.ts'
import type { DraftSummary } from '../brief/draft-summary.ts'

const MISSING = 'text-amber-text'
const WAITS_FOR_YOU = 'font-semibold text-ink-1'

/** The plan in one sentence: what is missing in amber, what needs the operator in bold. */
export function SummaryText({ summary }: { summary: DraftSummary }) {
  const phrases: [words: string, className?: string][] = [
    [summary.chosen],
    [summary.stillToChoose, MISSING],
    [summary.theme],
    [summary.lookSound],
    [summary.music],
    [summary.onImage],
    [summary.textMissing, MISSING],
    [summary.scripts],
    [summary.scriptsMissing, MISSING],
    [summary.tooLong, MISSING],
    [summary.approvals, WAITS_FOR_YOU],
    [summary.notes],
  ]
  return (
    <p className="line-clamp-8 text-13 leading-5 wrap-break-word text-ink-2">
      {phrases
        .filter(([words]) => words)
        .map(([words, className], at) => (
          <Fragment key={words}>
            {at > 0 && ' · '}
            <span className={cn(className)}>{words}</span>
          </Fragment>
        ))}
    </p>
  )
}
