import { type ComponentProps, type ReactNode, useRef, useState } from 'react'
import { cn } from '../lib/cn.ts'
import { pressKey } from '../lib/press-key.ts'
import { Icon } from './icon.tsx'

type UploadZoneProps = Omit<ComponentProps<'div'>, 'title'> & {
  /** Gets every dropped file, whatever its type. */
  onFiles: (files: File[]) => void
  /** Filters what the file window offers. */
  accept?: string
  multiple?: boolean
  title?: ReactNode
  hint?: ReactNode
  icon?: ReactNode
  disabled?: boolean
}

export function UploadZone({
  onFiles,
  accept,
  multiple = false,
  title = 'Drop a photo',
  hint = 'or choose one · JPG, PNG',
  icon = <Icon name="upload" size={22} />,
  disabled = false,
  onClick,
  onKeyDown,
  className,
  ...rest
}: UploadZoneProps) {
  const picker = useRef<HTMLInputElement>(null)
  const [over, setOver] = useState(false)

  const openPicker = () => {
    if (!disabled) picker.current?.click()
  }
  const hand = (files: File[]) => {
    if (files.length > 0) onFiles(files)
  }

  return (
    <div
      data-slot="upload-zone"
      data-over={over || undefined}
      role="button"
      tabIndex={disabled ? undefined : 0}
      aria-disabled={disabled || undefined}
      onClick={(event) => {
        onClick?.(event)
        if (!event.defaultPrevented) openPicker()
      }}
      onKeyDown={(event) => {
        onKeyDown?.(event)
        if (!event.defaultPrevented && !disabled) pressKey(openPicker)(event)
      }}
      onDragEnter={(event) => {
        event.preventDefault()
        setOver(!disabled)
      }}
      onDragOver={(event) => {
        // Without this the window opens the dropped file in place of the page.
        event.preventDefault()
        setOver(!disabled)
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        // From the zone onto its own words is no way out.
        if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget)))
          setOver(false)
      }}
      onDrop={(event) => {
        event.preventDefault()
        setOver(false)
        if (disabled) return
        const files = [...event.dataTransfer.files]
        hand(multiple ? files : files.slice(0, 1))
      }}
      className={cn(
        'flex min-h-16 items-center gap-[11px] rounded-md border border-dashed border-line-4 px-[15px] py-3 transition-colors duration-micro',
        // It still takes drops while disabled: one that fell through would open in place of the page.
        disabled
          ? 'cursor-default opacity-40'
          : 'hover:border-focus hover:bg-blue-tint data-over:border-focus data-over:bg-blue-tint',
        className,
      )}
      {...rest}
    >
      <span className="flex shrink-0 text-ink-3">{icon}</span>
      <span className="flex min-w-0 flex-col">
        <span className="text-13 font-medium text-ink-1">{title}</span>
        {hint && <span className="text-12 text-ink-3">{hint}</span>}
      </span>
      <input
        ref={picker}
        data-slot="upload-zone-input"
        type="file"
        hidden
        tabIndex={-1}
        accept={accept}
        multiple={multiple}
        disabled={disabled}
        // Opening the window is a click too, which must not open it again.
        onClick={(event) => event.stopPropagation()}
        onChange={({ currentTarget }) => {
          const files = [...(currentTarget.files ?? [])]
          // So that choosing the same file again is a new choice.
          currentTarget.value = ''
          hand(files)
        }}
      />
    </div>
  )
}
