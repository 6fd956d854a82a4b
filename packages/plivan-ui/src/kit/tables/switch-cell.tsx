import { Switch } from '../fields/switch.tsx'

type SwitchCellProps = {
  /** What is switched, such as "Gift boxes". */
  label: string
  on: boolean
  /** A word for the change that is being carried out, such as "Turning on". */
  busy?: string
  disabled?: boolean
  onChange: (on: boolean) => void
}

/** A switch in a table. It shows the new state once the change has happened, not before. */
export const SwitchCell = ({ label, on, busy, disabled, onChange }: SwitchCellProps) => (
  <span data-slot="switch-cell" className="flex items-center gap-2">
    <Switch
      size="sm"
      aria-label={label}
      checked={on}
      busy={busy !== undefined}
      disabled={disabled}
      onCheckedChange={onChange}
    />
    {busy && <output className="truncate text-12 text-ink-3">{busy}</output>}
  </span>
)
