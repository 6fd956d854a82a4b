import { useId } from 'react'
import { RadioCard } from '../../kit/fields/radio-card.tsx'
import { RadioGroup } from '../../kit/fields/radio-group.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'

interface AssetRowProps {
  icon: IconName
  label: string
  options: readonly { id: string; name: string; hint: string }[]
  /** The id of the chosen option. */
  value?: string | null
  /** The text shown if there are no options. */
  none: string
  onPick: (id: string) => void
}

/** Lets the operator choose one asset of a kind, such as an ad account. */
export function AssetRow({ icon, label, options, value, none, onPick }: AssetRowProps) {
  const labelId = useId()
  return (
    <div className="grid grid-cols-[132px_minmax(0,1fr)] gap-x-4 @max-[540px]/page:grid-cols-1">
      <span id={labelId} className="flex h-13 items-center gap-2.5 text-14 font-medium">
        <Icon name={icon} size={16} className="text-ink-3" />
        {label}
      </span>
      <RadioGroup
        aria-labelledby={labelId}
        value={value ?? ''}
        onValueChange={onPick}
        // Shows three rows; the others can be scrolled to.
        className="grid max-h-43 grid-cols-2 gap-2 overflow-y-auto @max-[540px]/page:grid-cols-1"
      >
        {options.length === 0 && <RadioCard value="none" title={none} disabled />}
        {options.map(({ id, name, hint }) => (
          <RadioCard key={id} value={id} title={name} description={hint} className="h-13 py-0" />
        ))}
      </RadioGroup>
    </div>
  )
}
