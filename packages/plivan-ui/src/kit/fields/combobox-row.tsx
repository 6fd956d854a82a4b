import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import type { ComboboxOption } from './combobox-keys.ts'

type ComboboxRowProps = {
  id: string
  option: ComboboxOption
  chosen: boolean
  active: boolean
  onActive: () => void
  onPick: () => void
}

export function ComboboxRow({ id, option, chosen, active, onActive, onPick }: ComboboxRowProps) {
  const { title, label, meta, tag, disabled = false } = option
  const [titleId, metaId, tagId] = [`${id}-t`, `${id}-m`, `${id}-g`]
  return (
    // The list keeps the focus and handles the keys.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events
    <div
      id={id}
      role="option"
      tabIndex={-1}
      data-slot="combobox-option"
      data-active={active || undefined}
      aria-selected={chosen}
      aria-disabled={disabled || undefined}
      aria-label={label || undefined}
      aria-labelledby={label ? undefined : titleId}
      aria-describedby={[meta && metaId, tag && tagId].filter(Boolean).join(' ') || undefined}
      // Listens to movement, so that a row that scrolls under a resting pointer is not highlighted.
      onPointerMove={() => {
        if (!active && !disabled) onActive()
      }}
      onPointerDown={(event) => event.preventDefault()}
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => {
        if (!disabled) onPick()
      }}
      className={cn(
        'flex min-h-8 cursor-default items-center gap-2.5 rounded-sm px-2.5 py-1.5 select-none data-active:bg-glass-2',
        !disabled && 'cursor-pointer',
      )}
    >
      <span className={cn('flex min-w-0 flex-1 flex-col', disabled && 'opacity-40')}>
        <span id={titleId} className="truncate text-14 font-medium text-ink-1">
          {title}
        </span>
        {meta && (
          <span id={metaId} className="truncate text-12 text-ink-3">
            {meta}
          </span>
        )}
      </span>
      {tag && (
        <span id={tagId} data-slot="combobox-tag" className="shrink-0">
          {tag}
        </span>
      )}
      {chosen && <Icon name="check" size={16} className="text-blue-text" />}
    </div>
  )
}
