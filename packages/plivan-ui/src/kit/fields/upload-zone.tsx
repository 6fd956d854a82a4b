import { type ComponentProps, type ReactNode, type SyntheticEvent, useRef, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { pressKey } from '../../lib/press-key.ts'
import { Icon } from '../look/icon.tsx'

type UploadZoneProps = Omit<ComponentProps<'div'>, 'title'> & {
  /** Called with dropped files of any type, even if `accept` is set. */
  onFiles: (files: File[]) => void
  /** The file types that the file picker offers. */
  accept?: string
  multiple?: boolean
  title?: ReactNode
  hint?: ReactNode
  icon?: ReactNode
  /** Why the last file was rejected. Shown instead of the hint. */
  refusal?: ReactNode
  disabled?: boolean
}

/** Accepts files that are dropped, pasted or chosen in the file picker. */
export function UploadZone({
  onFiles,
  accept,
  multiple = false,
  title = 'Drop a photo',
  hint = 'or choose one · JPG, PNG',
  icon = <Icon name="upload" size={22} />,
  refusal,
  disabled = false,
  onClick,
  onKeyDown,
  onPaste,
  className,
  ...rest
}: UploadZoneProps) {
  const picker = useRef<HTMLInputElement>(null)
  const [over, setOver] = useState(false)

  const openPicker = () => {
    if (!disabled) picker.current?.click()
  }
  /** Returns false if no file was accepted. */
  const take = (offered: FileList | null) => {
    const files = [...(offered ?? [])]
    if (disabled || files.length === 0) return false
    onFiles(multiple ? files : files.slice(0, 1))
    return true
  }

  return (
    <div
      data-slot="upload-zone"
      data-over={over || undefined}
      data-refused={refusal ? true : undefined}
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
      onPaste={(event) => {
        onPaste?.(event)
        // Pasted text is left to the page around the zone.
        if (!event.defaultPrevented && take(event.clipboardData.files)) keep(event)
      }}
      onDragEnter={(event) => {
        keep(event)
        setOver(!disabled)
      }}
      onDragOver={(event) => {
        keep(event)
        setOver(!disabled)
      }}
      onDragLeave={(event) => {
        event.stopPropagation()
        const { currentTarget, relatedTarget } = event
        // `dragleave` also fires when the pointer moves onto the zone's own text.
        if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget)))
          setOver(false)
      }}
      onDrop={(event) => {
        keep(event)
        setOver(false)
        take(event.dataTransfer.files)
      }}
      className={cn(
        'flex min-h-16 items-center gap-[11px] rounded-md border border-dashed border-line-4 px-[15px] py-3 transition-colors duration-micro',
        // Still catches drops while disabled: otherwise the file would open in place of the page.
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
        {refusal ? (
          <span role="alert" className="text-12 text-red-text">
            {refusal}
          </span>
        ) : (
          hint && <span className="text-12 text-ink-3">{hint}</span>
        )}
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
        // `openPicker` clicks this input. The click must not reach the zone, which would open the
        // picker again.
        onClick={(event) => event.stopPropagation()}
        onChange={({ currentTarget }) => {
          take(currentTarget.files)
          // Otherwise choosing the same file again would fire no `change` event.
          currentTarget.value = ''
        }}
      />
    </div>
  )
}

function keep(event: SyntheticEvent) {
  // By default the window opens a dropped file in place of the page.
  event.preventDefault()
  // A card around the zone may accept files too, and would handle these a second time.
  event.stopPropagation()
}
