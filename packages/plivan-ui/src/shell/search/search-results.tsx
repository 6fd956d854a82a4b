import { useVirtualizer } from '@tanstack/react-virtual'
import { useEffect, useEffectEvent, useMemo, useRef } from 'react'
import { SEARCH_COPY } from './search-copy.ts'
import type { searchSections } from './search-index.ts'
import { searchRowId } from './search-row-id.ts'
import { SearchRow } from './search-row.tsx'
import type { SearchEntry } from './static-entries.ts'

const HEADING_HEIGHT = 30
const ROW_HEIGHT = 52

interface SearchResultsProps {
  id: string
  sections: ReturnType<typeof searchSections>
  activeIndex: number
  /** Whether to scroll to the highlighted row, as after a key press. */
  follow: boolean
  onActive: (index: number) => void
  onPick: (index: number) => void
}

/** Renders only the visible rows, because thousands of chats may match. */
export function SearchResults({
  id,
  sections,
  activeIndex,
  follow,
  onActive,
  onPick,
}: SearchResultsProps) {
  const scroller = useRef<HTMLDivElement>(null)
  // Memoised by hand, because the React Compiler skips components that use a virtualizer.
  const lines = useMemo(() => linesOf(sections), [sections])
  const virtualizer = useVirtualizer({
    count: lines.length,
    getScrollElement: () => scroller.current,
    estimateSize: (place) => (lines[place]?.entry ? ROW_HEIGHT : HEADING_HEIGHT),
    overscan: 4,
  })

  const showActive = useEffectEvent(() => {
    const place = lines.findIndex(({ index }) => index === activeIndex)
    // For the first row, scrolls up to its heading to show the start of the list.
    virtualizer.scrollToIndex(activeIndex <= 0 ? 0 : place)
  })
  useEffect(() => virtualizer.measure(), [virtualizer, lines])
  useEffect(() => {
    if (follow) showActive()
  }, [follow, activeIndex, lines])

  return (
    <div
      ref={scroller}
      className="-mr-[3px] max-h-[min(440px,60dvh)] scrollbar-gutter-stable overflow-y-auto overscroll-contain"
    >
      <div
        id={id}
        role="listbox"
        aria-label={SEARCH_COPY.label}
        className="relative"
        style={{ height: virtualizer.getTotalSize() }}
      >
        {virtualizer.getVirtualItems().map(({ index: place, start, size }) => {
          const { name, entry, index } = lines[place] ?? {}
          return (
            <div
              key={place}
              role="presentation"
              className="absolute inset-x-0 top-0"
              style={{ height: size, translate: `0 ${start}px` }}
            >
              {entry && index !== undefined ? (
                <SearchRow
                  id={searchRowId(id, index)}
                  entry={entry}
                  active={index === activeIndex}
                  onActive={() => onActive(index)}
                  onPick={() => onPick(index)}
                />
              ) : (
                <div className="px-2.5 pt-2.5 text-12 font-medium text-ink-4">{name}</div>
              )}
            </div>
          )
        })}
      </div>
    </div>
  )
}

interface Line {
  name?: string
  entry?: SearchEntry
  /** The index of the row across all sections. */
  index?: number
}

function linesOf(sections: SearchResultsProps['sections']): Line[] {
  let index = 0
  return sections.flatMap(({ name, items }) => [
    { name },
    ...items.map((entry) => ({ entry, index: index++ })),
  ])
}
