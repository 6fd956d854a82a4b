import type { Variant } from '@plivan/contract/records/variant.ts'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import { takeCheckView } from './take-check.ts'

/** The findings of the service's own check of a result. */
export function VariantItemCheck({ check }: { check: Variant['itemCheck'] }) {
  const notes = check?.notes.filter((text) => text.trim()) ?? []
  return (
    notes.length > 0 && (
      <SideSection title={REVIEW_COPY.full_view.checked}>
        <Bullets items={notes} />
      </SideSection>
    )
  )
}

interface VariantTakeCheckProps {
  check: Variant['takeCheck']
  followsAd: boolean
}

/** How the take compares with the ad or video that it follows. */
export function VariantTakeCheck({ check, followsAd }: VariantTakeCheckProps) {
  const view = takeCheckView(check, followsAd)
  if (view?.state === 'none') return <p className="text-13 text-ink-3">{view.line}</p>
  return (
    view && (
      <SideSection title={view.heading}>
        <Bullets items={view.items} />
      </SideSection>
    )
  )
}

const Bullets = ({ items }: { items: readonly string[] }) => (
  <ul className="list-disc pl-4 text-13 text-ink-2">
    {items.map((text) => (
      <li key={text} className="wrap-anywhere">
        {text}
      </li>
    ))}
  </ul>
)
