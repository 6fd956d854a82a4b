import { Switch } from '../fields/switch.tsx'

type SwitchCellProps = {
  /** The name of the switched item, such as "Gift boxes". */
  label: string
  title?: string
  on: boolean
  /** Describes the change in progress, such as "Turning on". */
  busy?: string
  disabled?: boolean
  onChange: (on: boolean) => void
}

/** A switch in a table. It shows the new state only after the change has succeeded. */
export const SwitchCell = ({ label, title, on, busy, disabled, onChange }: SwitchCellProps) => (
  <span data-slot="switch-cell" className="flex items-center gap-2">
    <Switch
      size="sm"
      aria-label={label}
      title={title}
      checked={on}
      busy={busy !== undefined}
      disabled={disabled}
      onCheckedChange={onChange}
    />
    {busy && <output className="truncate text-12 text-ink-3">{busy}</output>}
  </span>
)
