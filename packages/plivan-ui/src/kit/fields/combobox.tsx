import {
  type ComponentProps,
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { cn } from '../../lib/cn.ts'
import { Popover, PopoverContent, PopoverTrigger } from '../layers/popover.tsx'
import { Icon } from '../look/icon.tsx'
import type { ComboboxOption } from './combobox-keys.ts'
import { ComboboxList, type ComboboxSearch } from './combobox-list.tsx'
import { fieldBaseClass, type FieldSize, fieldSizeClass } from './field-class.ts'
import { FieldMarksContext, useFieldMarks } from './field-marks.ts'

export interface ComboboxHandle {
  open: () => void
}

type ComboboxProps = Omit<ComponentProps<'button'>, 'value' | 'children' | 'ref'> & {
  options: readonly ComboboxOption[]
  value?: string | null
  onValueChange: (id: string) => void
  search?: ComboboxSearch
  placeholder?: ReactNode
  /** What the trigger shows for the chosen option, by default its title. */
  shown?: ReactNode
  /** Shown instead of an empty list. */
  empty?: ReactNode
  fieldSize?: FieldSize
  handle?: Ref<ComboboxHandle>
}

const NO_MARKS = {}

export function Combobox({
  options,
  value,
  onValueChange,
  search,
  placeholder = 'Choose',
  shown,
  empty = 'Nothing found',
  fieldSize = 'md',
  handle,
  onKeyDown,
  className,
  ...rest
}: ComboboxProps) {
  const [open, setOpen] = useState(false)
  useImperativeHandle(handle, () => ({ open: () => setOpen(true) }), [])
  const trigger = useRef<HTMLButtonElement>(null)
  const listId = useId()
  const chosen = shown ?? options.find(({ id }) => id === value)?.title

  const changeOpen = (next: boolean) => {
    setOpen(next)
    if (!next && search?.value) search.onValueChange('')
  }
  /** Returns the focus immediately, because Tab may be pressed while the list is still fading out. */
  const leave = () => {
    changeOpen(false)
    trigger.current?.focus()
  }

  return (
    <Popover open={open} onOpenChange={changeOpen}>
      <PopoverTrigger
        ref={trigger}
        data-slot="combobox"
        data-size={fieldSize}
        role="combobox"
        aria-haspopup="listbox"
        aria-expanded={open}
        aria-controls={open ? listId : undefined}
        onKeyDown={(event) => {
          onKeyDown?.(event)
          if (event.defaultPrevented || !/^Arrow(Down|Up)$/.test(event.key)) return
          // Without this the key would scroll the page.
          event.preventDefault()
          setOpen(true)
        }}
        className={cn(
          fieldBaseClass,
          fieldSizeClass[fieldSize],
          'flex items-center justify-between gap-2 text-left select-none',
          className,
        )}
        {...useFieldMarks()}
        {...rest}
      >
        <span className={cn('min-w-0 truncate', chosen == null && 'text-ink-4')}>
          {chosen ?? placeholder}
        </span>
        <Icon name="chevron-down" size={16} className="text-ink-3" />
      </PopoverTrigger>
      <PopoverContent
        align="start"
        sideOffset={4}
        padding="none"
        width="trigger"
        aria-label={rest['aria-label']}
        className="flex max-h-[min(320px,var(--radix-popover-content-available-height))] min-w-56 flex-col overflow-hidden"
      >
        {/* The help and error texts of a surrounding field belong to the combobox, not to the
            search field inside it. */}
        <FieldMarksContext value={NO_MARKS}>
          <ComboboxList
            id={listId}
            options={options}
            value={value}
            search={search}
            empty={empty}
            label={rest['aria-label']}
            onPick={(id) => {
              leave()
              onValueChange(id)
            }}
            onClose={leave}
          />
        </FieldMarksContext>
      </PopoverContent>
    </Popover>
  )
}
