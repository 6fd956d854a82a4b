import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { STEP_LOOK, stepTitle } from '../records/flow-words.ts'
import type { PageFlow, PageStep } from '../records/page-flow.ts'
import { delayOf } from '../records/wait-words.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.flow

interface NodeProps {
  /** The currency of the ad account. */
  currency?: string | undefined
  flow: PageFlow
  step: PageStep
  index: number
  selected: boolean
  numbers: boolean
  onSelect: (index: number) => void
}

/** The box of one step. */
export function Node({ currency, flow, step, index, selected, numbers, onSelect }: NodeProps) {
  if (step.t === 'end') {
    return (
      <p className="flex min-h-10 items-center gap-2 text-13 text-ink-3">
        <Icon name="flag" size={14} />
        {step.title}
      </p>
    )
  }
  const { icon, label } = STEP_LOOK[step.t]
  const isWait = step.t === 'wait'
  const sub = 'sub' in step && step.sub
  const stats = numbers && 'stats' in step && step.stats
  return (
    <button
      type="button"
      aria-pressed={selected}
      onClick={() => onSelect(index)}
      className={cn(
        'flex max-w-full items-start gap-3 rounded-14 bg-bg-3 text-left shadow-card transition-shadow duration-micro hover:shadow-edge-strong',
        isWait ? 'h-12 items-center py-2 pr-4 pl-2' : 'w-full p-3.5',
        selected && 'shadow-ring-select hover:shadow-ring-select',
      )}
    >
      <TileIcon size={32} tone={selected ? 'blue' : 'neutral'}>
        <Icon name={icon} />
      </TileIcon>
      {isWait ? (
        <span>
          <span className="block text-12 text-ink-3">{label}</span>
          <span className="block text-13 font-medium text-ink-1">{delayOf(step)}</span>
        </span>
      ) : (
        <span className="min-w-0 flex-1">
          <span className="block text-12 text-ink-3">
            {[label, partOf(step)].filter(Boolean).join(' · ')}
          </span>
          <span className="line-clamp-2 text-14 font-medium wrap-break-word text-ink-1">
            {stepTitle(flow, step, currency)}
          </span>
          {sub && <span className="block text-12 wrap-break-word text-ink-3">{sub}</span>}
          {stats && (
            <Badge className="mt-2 h-6 px-2 text-12">
              <Icon name="trending" />
              {stats}
            </Badge>
          )}
        </span>
      )}
    </button>
  )
}

/** The label for the part of a message that the box shows. */
function partOf({ t }: PageStep) {
  if (t === 'email') return COPY.subject
  return t === 'sms' ? COPY.text : ''
}
