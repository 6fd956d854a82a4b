import { RadioCard, RadioCardGroup } from '../../../kit/fields/radio-card.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { missionsCopy } from '../missions-copy.ts'

export interface Slot {
  /** The time as text, which the calendar also reads. */
  value: string
  sub: string
  suggested: boolean
}

interface SlotListProps {
  label: string
  slots: readonly Slot[]
  value: string
  onChange: (value: string) => void
}

/** Lets the operator choose when a post or email goes out. */
export const SlotList = ({ label, slots, value, onChange }: SlotListProps) => (
  <RadioCardGroup aria-label={label} value={value} onValueChange={onChange} className="gap-2">
    {slots.map((slot) => (
      <RadioCard
        key={slot.value}
        value={slot.value}
        title={slot.value}
        description={slot.sub}
        right={slot.suggested && <Badge tone="purple">{missionsCopy.frame.suggested}</Badge>}
        className="min-h-14 py-2"
      />
    ))}
  </RadioCardGroup>
)
