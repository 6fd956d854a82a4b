import { creativeCopy } from '../creative-copy.ts'
import { AI_PICK_TYPE, type CreativeDraft } from '../plan/draft.ts'
import { typeLabelOf } from '../plan/product-types.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { aiPickAt, aiPicksOf } from '../scripts/script-slots.ts'
import { TypeCard } from './type-card.tsx'

interface AiPickCardProps {
  draft: CreativeDraft
  option: { label: string; desc: string }
  onToggle: () => void
  onMore: () => void
  onFewer: () => void
}

/** The card for videos whose type the service picks. */
export function AiPickCard({ draft, option: { label, desc }, ...card }: AiPickCardProps) {
  const count = draft.types.find(({ id }) => id === AI_PICK_TYPE)?.n ?? 0
  return (
    <TypeCard
      ai
      name={label}
      line={aiPickLine(draft, count) ?? desc}
      title={`${PLIVAN_COPY.types.aiPickTitle} · ${desc}`}
      count={count}
      {...card}
    />
  )
}

/** Names the types that the service picks for this number of videos. */
function aiPickLine(draft: CreativeDraft, count: number) {
  const picks = aiPicksOf(draft)
  const picked = Array.from({ length: count }, (_, k) => aiPickAt(picks, k) ?? '')
  const labels = [...new Set(picked)].map((type) => typeLabelOf(draft.product, type))
  return labels.length > 0 ? creativeCopy.aiPick.line(labels.join(', ')) : undefined
}
