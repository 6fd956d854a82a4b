import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react'
import { Icon } from '../look/icon.tsx'
import {
  type ComboboxOption,
  isPrintable,
  neighbour,
  NOTHING_TYPED,
  typeahead,
} from './combobox-keys.ts'
import { ComboboxRow } from './combobox-row.tsx'
import { InputGroup } from './input-group.tsx'
import { Input } from './input.tsx'

/** The caller owns the search text and passes only the options that match it. */
export interface ComboboxSearch {
  value: string
  onValueChange: (value: string) => void
  placeholder?: string
}

type ComboboxListProps = {
  id: string
  options: readonly ComboboxOption[]
  value?: string | null
  search?: ComboboxSearch
  empty: ReactNode
  label?: string
  onPick: (id: string) => void
  onClose: () => void
}

export function ComboboxList({
  id,
  options,
  value,
  search,
  empty,
  label = 'Options',
  onPick,
  onClose,
}: ComboboxListProps) {
  const [wantedId, setWantedId] = useState(value ?? undefined)
  const typed = useRef(NOTHING_TYPED)
  const pickable = options.filter(({ disabled }) => !disabled)
  // If a search removes the highlighted option, the first match is highlighted.
  const activeId = (pickable.find((option) => option.id === wantedId) ?? pickable[0])?.id
  const rowId = (optionId: string) => `${id}-${encodeURIComponent(optionId)}`

  const moveTo = (next: string | undefined) => {
    setWantedId(next)
    if (next !== undefined) showRow(rowId(next))
  }

  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    // While an input method is composing, the keys select its suggestions.
    if (event.nativeEvent.isComposing) return
    const act = (action: () => void) => {
      event.preventDefault()
      action()
    }
    const pickActive = () => {
      if (activeId !== undefined) onPick(activeId)
    }
    if (!search && isPrintable(event)) {
      const answer = typeahead(pickable, activeId, typed.current, event.key, Date.now())
      if (answer) {
        typed.current = answer.typed
        return act(() => moveTo(answer.activeId))
      }
    }
    switch (event.key) {
      case 'ArrowDown':
        return act(() => moveTo(neighbour(pickable, activeId, 1)))
      case 'ArrowUp':
        return act(() => moveTo(neighbour(pickable, activeId, -1)))
      case 'Home':
      case 'End':
        // In the search field these keys move the caret.
        if (search?.value) return
        return act(() => moveTo(pickable.at(event.key === 'Home' ? 0 : -1)?.id))
      case 'Enter':
        return act(pickActive)
      case ' ':
        return search ? undefined : act(pickActive)
      case 'Tab':
        return act(onClose)
    }
  }

  const shared = {
    'aria-activedescendant': activeId === undefined ? undefined : rowId(activeId),
    onKeyDown,
  }
  return (
    <>
      {search && (
        <div className="p-[5px] pb-0">
          <InputGroup icon={<Icon name="search" />}>
            <Input
              ref={focusAtOpening}
              role="combobox"
              aria-expanded
              aria-controls={id}
              aria-autocomplete="list"
              aria-label={search.placeholder ?? 'Search'}
              placeholder={search.placeholder ?? 'Search'}
              value={search.value}
              onChange={(event) => search.onValueChange(event.target.value)}
              {...shared}
            />
          </InputGroup>
        </div>
      )}
      <div
        id={id}
        ref={search ? showChosen : focusAtOpening}
        role="listbox"
        tabIndex={search ? -1 : 0}
        data-slot="combobox-list"
        aria-label={label}
        className="min-h-0 flex-1 scroll-py-[5px] overflow-y-auto p-[5px] outline-none"
        {...(!search && shared)}
      >
        {options.map((option) => (
          <ComboboxRow
            key={option.id}
            id={rowId(option.id)}
            option={option}
            chosen={option.id === value}
            active={option.id === activeId}
            onActive={() => setWantedId(option.id)}
            onPick={() => onPick(option.id)}
          />
        ))}
      </div>
      {options.length === 0 && <div className="px-4 pb-4 text-13 text-ink-3">{empty}</div>}
    </>
  )
}

const showRow = (id: string) => document.getElementById(id)?.scrollIntoView({ block: 'nearest' })

function focusAtOpening(element: HTMLElement | null) {
  element?.focus({ preventScroll: true })
  showChosen(element)
}

function showChosen(element: HTMLElement | null) {
  element?.querySelector('[aria-selected=true]')?.scrollIntoView({ block: 'nearest' })
}
