import type { ReactNode } from 'react'
import { useCostPerOrder } from '../../campaigns/entry/cost-per-order.ts'
import { Badge } from '../../kit/look/badge.tsx'
import { money2 } from '../../lib/figures.ts'
import { creativeCopy } from '../creative-copy.ts'
import { RadioChip, RadioChips } from '../parts/radio-chip.tsx'
import { StepCard, WhyLine } from '../parts/step-card.tsx'
import type { CreativeDraft } from '../plan/draft.ts'
import { CREATIVE_LENGTHS, CREATIVE_RESOLUTIONS, layoutOf } from '../plan/options.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { LayoutTiles } from './layout-tiles.tsx'

const { length: COPY, steps } = PLIVAN_COPY

interface LengthStepProps {
  n: number
  draft: CreativeDraft
  onLength: (length: string) => void
  onLayout: (layout: string) => void
  onResolution: (resolution: string) => void
}

/** Asks for the length of the videos, and for the layout of the videos or pictures. */
export function LengthStep({ n, draft, onLength, onLayout, onResolution }: LengthStepProps) {
  const { kind, length, layout, resolution } = draft
  const shape = layoutOf(layout)?.label ?? layout
  if (kind === 'image') {
    return (
      <StepCard n={n} title={steps.layout} meta={shape}>
        <LayoutTiles layout={layout} onLayout={onLayout} />
        <CostLine />
      </StepCard>
    )
  }
  return (
    <StepCard n={n} title={steps.lengthAndLayout} meta={[resolution, length, shape].join(' · ')}>
      <div className="mb-2.5 flex flex-wrap justify-between gap-x-6 gap-y-3">
        <Part label={COPY.length}>
          <RadioChips aria-label={COPY.length} value={length} onValueChange={onLength}>
            {CREATIVE_LENGTHS.map(({ id, desc, available }) => (
              <RadioChip
                key={id}
                value={id}
                selected={id === length}
                disabled={!available}
                tag={!available && <Badge>{creativeCopy.lengths.soon}</Badge>}
              >
                {`${id} · ${desc}`}
              </RadioChip>
            ))}
          </RadioChips>
        </Part>
        <Part label={COPY.quality}>
          <RadioChips aria-label={COPY.quality} value={resolution} onValueChange={onResolution}>
            {CREATIVE_RESOLUTIONS.map((id) => (
              <RadioChip key={id} value={id} selected={id === resolution}>
                {`${id} · ${COPY.qualityHint[id]}`}
              </RadioChip>
            ))}
          </RadioChips>
        </Part>
      </div>
      <Part label={COPY.layout}>
        <LayoutTiles layout={layout} onLayout={onLayout} />
      </Part>
      <CostLine />
    </StepCard>
  )
}

const Part = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <div className="mb-1.5 text-12 text-ink-3">{label}</div>
    {children}
  </div>
)

/** The cost per order of the shop's own ads, by layout. */
function CostLine() {
  const { byFormat, currency } = useCostPerOrder()
  if (byFormat.length === 0) return null
  const costs = byFormat.map(({ layout, cpo, orders }) =>
    COPY.why(layout, money2(cpo, currency), orders),
  )
  return <WhyLine>{costs.join(' · ')}</WhyLine>
}
