import { Chip } from '../../../kit/fields/chip.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'

interface HintChipProps {
  label: string
  /** A few words shown after the label. */
  hint?: string
  selected: boolean
  /** Marks an option that the service picked. */
  ai?: boolean
  disabled?: boolean
  /** When the option will be available. The chip is disabled until then. */
  soon?: string
  onSelect: () => void
}

export const HintChip = ({
  label,
  hint,
  selected,
  ai = false,
  disabled = false,
  soon,
  onSelect,
}: HintChipProps) => (
  <Chip
    selected={selected}
    ai={ai}
    disabled={disabled || soon !== undefined}
    icon={ai && <Icon name="sparkle" />}
    tag={soon && <Badge>{soon}</Badge>}
    title={disabled && hint ? `${label} · ${hint}` : undefined}
    onSelectedChange={onSelect}
  >
    {label}
    {hint && <span className={cn('text-11', !selected && 'text-ink-3')}>{` · ${hint}`}</span>}
  </Chip>
)
