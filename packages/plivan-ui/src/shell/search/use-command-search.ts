import { type KeyboardEvent, type RefObject, useEffect, useState } from 'react'
import { useNavigate } from 'react-router'
import { pageTemplate } from '../../core/analytics/page-templates.ts'
import { track } from '../../core/analytics/track.ts'
import type { PlivanState } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { loadArchivedChats, useArchivedStore } from '../../work/archive/archived-chats.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { buildSearchIndex, searchSections } from './search-index.ts'
import { ACTIONS, PAGES, type SearchEntry } from './static-entries.ts'

interface Search {
  open: boolean
  openedAt: number
  query: string
  /** The index of the highlighted row across all sections, or -1 for none. */
  activeIndex: number
  /** Whether the list scrolls to the highlighted row. */
  follow: boolean
  /**
   * The chats at the time of the last key press, so that a new chat does not move another row under
   * the highlight.
   */
  tickets: PlivanState['tickets']
}

const CLOSED: Search = {
  open: false,
  openedAt: 0,
  query: '',
  activeIndex: -1,
  follow: false,
  tickets: {},
}

/** Holds the typed text and the matching rows, and handles keys and clicks. */
export function useCommandSearch(field: RefObject<HTMLInputElement | null>) {
  const [search, setSearch] = useState(CLOSED)
  const { open, openedAt, query, activeIndex, follow } = search
  const navigate = useNavigate()
  const sections = searchSections(useSearchIndex(search), query)
  const flat = sections.flatMap(({ items }) => items)

  const change = (more: Partial<Search>) => setSearch((now) => ({ ...now, ...more }))

  function look(wanted: string) {
    if (!open) void loadArchivedChats()
    change({
      open: true,
      openedAt: open ? openedAt : Date.now(),
      query: wanted,
      // Enter opens the first result of a search, but not a suggestion.
      activeIndex: wanted.trim() === '' ? -1 : 0,
      follow: true,
      tickets: usePlivan.getState().tickets,
    })
  }

  function pick(position: number, input: 'click' | 'enter') {
    const entry = flat[position]
    if (!entry) return
    const typed = query.trim()
    track('search_result_picked', {
      group: searchEntryGroup(entry),
      entry_id: searchEntryId(entry),
      position,
      had_query: typed !== '',
      query_length: typed.length,
      result_count: flat.length,
      input,
    })
    setSearch(CLOSED)
    // Keeps the focus in the field, so that it returns there after the tour.
    if (entry.action === 'tour') return useUiStore.getState().startTour('command_search')
    field.current?.blur()
    void navigate(entry.route, { state: taskSourceState('search') })
  }

  function onKeyDown(event: KeyboardEvent<HTMLInputElement>) {
    // While an input method is composing text, it handles these keys itself.
    if (event.nativeEvent.isComposing) return
    const moveTo = (next: number) => {
      event.preventDefault()
      if (!open) return look(query)
      change({ activeIndex: next, follow: true })
    }
    switch (event.key) {
      case 'ArrowDown':
        return moveTo(Math.min(flat.length - 1, activeIndex + 1))
      case 'ArrowUp':
        return moveTo(Math.max(0, activeIndex - 1))
      case 'Enter':
        if (!open) return look(query)
        if (!flat[activeIndex]) return
        event.preventDefault()
        return pick(activeIndex, 'enter')
      case 'Escape':
        event.preventDefault()
        event.currentTarget.blur()
        return change({ open: false })
    }
  }

  return {
    open,
    query,
    sections,
    activeIndex,
    follow,
    look,
    pick,
    onKeyDown,
    close: () => change({ open: false }),
    highlight: (position: number) => change({ activeIndex: position, follow: false }),
  }
}

/** A separate hook, so that the index is built when the search opens and not on every key press. */
function useSearchIndex({ open, openedAt, tickets }: Search) {
  const platform = usePlatform()
  const archived = useArchivedStore(({ chats }) => chats)
  const adSetRoute = useFirstAdSet(open)
  // Until the board is loaded, there are no rows that a new chat could move.
  const isEmpty = open && Object.keys(tickets).length === 0
  const chats = usePlivan((board) => (isEmpty ? board.tickets : tickets))
  if (!open) return NOTHING
  return buildSearchIndex({
    tickets: Object.values(chats),
    archived,
    platform,
    adSetRoute,
    now: openedAt,
  })
}

/**
 * The page of the first ad set into which a creative can be published. Null until the campaigns are
 * loaded.
 */
function useFirstAdSet(open: boolean) {
  const [route, setRoute] = useState<string | null>(null)
  useEffect(() => {
    if (!open) return
    // Imported on demand, because the search is part of every page.
    void import('../../campaigns/entry/first-ad-set.ts')
      .then(({ firstAdSetRoute }) => firstAdSetRoute())
      .then(setRoute, () => {})
  }, [open])
  return route
}

const NOTHING: readonly SearchEntry[] = []

const searchEntryId = ({ action, route }: SearchEntry) => action ?? pageTemplate(route)

const searchEntryGroup = ({ group }: SearchEntry) => {
  if (group === ACTIONS) return 'actions'
  return group === PAGES ? 'pages' : 'ticket'
}
