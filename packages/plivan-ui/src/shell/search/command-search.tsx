import { useEffect, useEffectEvent, useId, useRef } from 'react'
import { lazyPart } from '../../frame/lazy-part.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Popover, PopoverAnchor, PopoverContent } from '../../kit/layers/popover.tsx'
import { useWindowOpen } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Kbd } from '../../kit/look/kbd.tsx'
import { isMac, letterOf } from '../../lib/shortcuts.ts'
import { SEARCH_COPY as COPY } from './search-copy.ts'
import { searchRowId } from './search-row-id.ts'
import { useCommandSearch } from './use-command-search.ts'

// The frame contains only the search field. The list is loaded with the first search.
const SearchResults = lazyPart(async () => (await import('./search-results.tsx')).SearchResults)

/** Finds actions, pages and chats from anywhere. */
export function CommandSearch() {
  const listId = useId()
  const field = useRef<HTMLInputElement>(null)
  const search = useCommandSearch(field)
  const { open, query, sections, activeIndex } = search
  const isListed = open && sections.length > 0

  useSearchShortcut(() => {
    field.current?.select()
    search.look(query)
  })

  return (
    <Popover
      open={open}
      onOpenChange={(next) => {
        if (!next) search.close()
      }}
    >
      {/* Catches the click that closes the list. The field above it stays usable. */}
      {open && <div className="fixed inset-0 z-40" />}
      <PopoverAnchor asChild>
        <InputGroup
          icon={<Icon name="search" />}
          action={<Kbd aria-hidden>{isMac() ? '⌘ K' : 'Ctrl K'}</Kbd>}
          className="z-40 max-md:[&_input]:pr-3 [&_kbd]:pointer-events-none max-md:[&_kbd]:hidden [&:focus-within_kbd]:hidden"
        >
          <Input
            ref={field}
            role="combobox"
            aria-label={COPY.label}
            aria-autocomplete="list"
            aria-expanded={isListed}
            aria-controls={isListed ? listId : undefined}
            aria-activedescendant={
              isListed && activeIndex >= 0 ? searchRowId(listId, activeIndex) : undefined
            }
            placeholder={COPY.label}
            autoComplete="off"
            spellCheck={false}
            data-testid="command-search"
            value={query}
            onChange={(event) => search.look(event.target.value)}
            onClick={() => {
              if (!open) search.look(query)
            }}
            onKeyDown={search.onKeyDown}
            className="text-13 text-ellipsis"
          />
        </InputGroup>
      </PopoverAnchor>
      <PopoverContent
        role="search"
        aria-label={COPY.label}
        shield={false}
        padding="sm"
        // Closing empties the results immediately, so a fading list would say “Nothing found”.
        className="w-[min(520px,calc(100vw-16px))] data-[state=closed]:animate-none"
        onOpenAutoFocus={keep}
        onCloseAutoFocus={keep}
        onInteractOutside={(event) => {
          if (event.target === field.current) event.preventDefault()
        }}
      >
        {sections.length > 0 ? (
          <SearchResults
            id={listId}
            sections={sections}
            activeIndex={activeIndex}
            follow={search.follow}
            onActive={search.highlight}
            onPick={(position) => search.pick(position, 'click')}
          />
        ) : (
          // Repeats the typed text, which must not appear in recordings.
          <output
            data-private
            className="mx-2.5 my-4 line-clamp-3 text-13 wrap-anywhere text-ink-3"
          >
            {COPY.nothing(query.trim())}
          </output>
        )}
      </PopoverContent>
    </Popover>
  )
}

/** Keeps the focus in the search field, so that the operator can continue typing. */
const keep = (event: Event) => event.preventDefault()

function useSearchShortcut(open: () => void) {
  const covered = useWindowOpen()
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { metaKey, ctrlKey, altKey, shiftKey } = event
    const isShortcut = (isMac() ? metaKey : ctrlKey) && letterOf(event) === 'k'
    if (!isShortcut || altKey || shiftKey || covered) return
    event.preventDefault()
    open()
  })
  useEffect(() => {
    addEventListener('keydown', onKeyDown)
    return () => removeEventListener('keydown', onKeyDown)
  }, [])
}
