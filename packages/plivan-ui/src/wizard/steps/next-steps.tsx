import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.summary.next

const CIRCLES = {
  done: 'bg-green-tint text-green-text',
  current: 'bg-blue-tint text-blue-text',
  todo: 'bg-glass-2 text-ink-3',
}

interface NextStepsProps {
  draft: Pick<CreativeDraft, 'kind' | 'count'>
  scriptsWritten: boolean
}

/** Lists the remaining steps until the ads are finished. */
export function NextSteps({ draft: { kind, count }, scriptsWritten }: NextStepsProps) {
  const steps =
    kind === 'image'
      ? [[COPY.made(kind, count), COPY.pictures] as const]
      : [
          [COPY.scripts, scriptsWritten ? COPY.scriptsDone : COPY.scriptsOpen] as const,
          [COPY.frames, COPY.framesText] as const,
          [COPY.made(kind, count), COPY.library] as const,
        ]
  const current = kind === 'video' && scriptsWritten ? 1 : 0
  return (
    <ol className="flex flex-col gap-3">
      {steps.map(([title, text], at) => {
        const state = at < current ? 'done' : at === current ? 'current' : 'todo'
        return (
          <li
            key={title}
            aria-current={state === 'current' ? 'step' : undefined}
            className="flex gap-2.5"
          >
            <span
              className={cn(
                'grid size-[18px] shrink-0 place-items-center rounded-pill text-11 font-semibold tabular-nums',
                CIRCLES[state],
              )}
            >
              {state === 'done' ? <Icon name="check" size={12} strokeWidth={2.4} /> : at + 1}
            </span>
            <span className="min-w-0">
              <span
                className={cn(
                  'block text-13',
                  state === 'current' ? 'font-semibold text-ink-1' : 'font-medium text-ink-2',
                  state === 'done' && 'text-ink-3',
                )}
              >
                {title}
              </span>
              <span className="block text-12 text-ink-3">{text}</span>
            </span>
          </li>
        )
      })}
    </ol>
  )
}
