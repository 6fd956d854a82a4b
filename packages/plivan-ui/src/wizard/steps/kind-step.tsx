import { Stepper } from '../../kit/fields/stepper.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { creativeCopy, creativeWords } from '../creative-copy.ts'
import { PressTile } from '../parts/press-tile.tsx'
import { StepCard } from '../parts/step-card.tsx'
import type { CreativeDraft, CreativeKind } from '../plan/draft.ts'
import { MAX_COUNT, MIN_COUNT } from '../plan/options.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.kind

const KINDS = [
  { id: 'video', icon: 'video' },
  { id: 'image', icon: 'image' },
] as const

interface KindStepProps {
  n: number
  draft: Pick<CreativeDraft, 'kind' | 'count'>
  onKind: (kind: CreativeKind) => void
  onCount: (count: number) => void
}

/** Asks whether to make videos or pictures, and how many. */
export const KindStep = ({ n, draft, onKind, onCount }: KindStepProps) => (
  <StepCard
    n={n}
    title={PLIVAN_COPY.steps.kind}
    meta={creativeWords(draft.kind, draft.count)}
    tourAnchor="plivanKindStep"
  >
    <div className="grid flex-1 grid-cols-2 gap-2">
      {KINDS.map(({ id, icon }) => {
        const { title, sub } = creativeCopy.kinds[id]
        const on = draft.kind === id
        return (
          <PressTile
            key={id}
            on={on}
            label={title}
            line={sub}
            onPress={() => onKind(id)}
            className="min-h-[136px] px-3 py-3"
          >
            <span className="flex items-center justify-between text-13 text-ink-2">
              <Icon name={icon} size={18} className={cn(on ? 'text-blue-text' : 'text-ink-3')} />
              {!on && COPY.choose}
            </span>
            <span className="mt-2.5 text-14 font-medium text-ink-1">{title}</span>
            <span className="text-12 text-ink-3">{sub}</span>
            {on && (
              <Stepper
                label={title}
                value={draft.count}
                min={MIN_COUNT}
                max={MAX_COUNT}
                decrementLabel={COPY.fewer}
                incrementLabel={COPY.more}
                onValueChange={onCount}
                className="pointer-events-auto mt-auto -ml-1"
              />
            )}
          </PressTile>
        )
      })}
    </div>
  </StepCard>
)
