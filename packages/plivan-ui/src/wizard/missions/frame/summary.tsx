import type { ReactNode } from 'react'
import { AiNote } from '../../../kit/text/note.tsx'
import { cn } from '../../../lib/cn.ts'
import { missionsCopy } from '../missions-copy.ts'

interface SummaryRow {
  label: string
  value: string
  /** Dims a value that is not chosen yet. */
  dim?: boolean
}

interface SummaryProps {
  title?: string
  preview?: ReactNode
  rows: readonly SummaryRow[]
  note?: ReactNode
  foot?: ReactNode
}

/** The operator's choices so far. */
export const Summary = ({
  title = missionsCopy.frame.summary,
  preview,
  rows,
  note,
  foot,
}: SummaryProps) => (
  <section className="flex min-h-full flex-col gap-4 p-6">
    <h3 className="text-13 font-semibold">{title}</h3>
    {preview}
    <dl className="flex flex-col gap-2.5">
      {rows.map(({ label, value, dim }) => (
        <div key={label}>
          <dt className="text-13 text-ink-3">{label}</dt>
          <dd className={cn('text-14 [overflow-wrap:anywhere]', dim && 'text-ink-3')}>{value}</dd>
        </div>
      ))}
    </dl>
    {note && (
      <AiNote size="sm" className="mt-auto pt-2">
        {note}
      </AiNote>
    )}
    {foot && (
      <p className={cn('pt-3 text-12 text-ink-3 shadow-hairline-t', !note && 'mt-auto')}>{foot}</p>
    )}
  </section>
)
