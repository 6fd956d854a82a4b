import { cn } from '../../lib/cn.ts'

const COLOURS = {
  done: 'text-green',
  need: 'text-amber',
  failed: 'text-red',
  paused: 'text-neutral',
  run: 'text-blue',
  todo: 'text-neutral',
}

export type TaskGlyphKind = keyof typeof COLOURS

type TaskGlyphProps = {
  kind: TaskGlyphKind
  /** The progress of the run, from 0 to 1. */
  fraction?: number | null
  quiet?: boolean
  className?: string
}

export const TaskGlyph = ({ kind, fraction = null, quiet = false, className }: TaskGlyphProps) => (
  <svg
    data-slot="task-glyph"
    data-kind={kind}
    data-quiet={quiet || undefined}
    aria-hidden
    viewBox="0 0 16 16"
    width={16}
    height={16}
    fill="none"
    stroke="currentColor"
    strokeWidth={1.5}
    strokeLinecap="round"
    strokeLinejoin="round"
    className={cn('shrink-0', quiet ? 'text-ink-4' : COLOURS[kind], className)}
  >
    {kind !== 'done' && <rect x="2" y="2" width="12" height="12" rx="3.5" />}
    <Inside kind={kind} fraction={fraction} />
  </svg>
)

function Inside({ kind, fraction }: { kind: TaskGlyphKind; fraction: number | null }) {
  switch (kind) {
    case 'done':
      return (
        <>
          <rect
            x="1.25"
            y="1.25"
            width="13.5"
            height="13.5"
            rx="4"
            fill="currentColor"
            stroke="none"
          />
          <path d="M5 8.3l2.1 2.1L11.2 6" className="stroke-bg-4" strokeWidth={1.6} />
        </>
      )
    case 'need':
      return (
        <rect x="5.4" y="5.4" width="5.2" height="5.2" rx="1.6" fill="currentColor" stroke="none" />
      )
    case 'failed':
      return <path d="M8 5v3.4M8 10.9v.01" strokeWidth={1.6} />
    case 'paused':
      return <path d="M6.6 5.9v4.2M9.4 5.9v4.2" />
    case 'run': {
      const height = runHeight(fraction)
      return (
        <rect
          x="4.5"
          y={11.5 - height}
          width="7"
          height={height}
          rx="1"
          fill="currentColor"
          stroke="none"
        />
      )
    }
    case 'todo':
      return null
  }
}

/** The fill has a minimum height, so that a run that has just started is visible. */
const runHeight = (fraction: number | null) => 2 + 5 * Math.min(Math.max(fraction ?? 0, 0), 1)
