import type { PanelEvent } from '@plivan/contract/records/panel.ts'
import { type KeyboardEvent, useDeferredValue, useEffect, useRef, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Tick } from '../../kit/buttons/tick.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { DialogClose } from '../../kit/layers/dialog.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { formatRelativeTime } from '../../lib/format-time.ts'
import { retargeting } from '../entry/retargeting.ts'
import { eventsKey, eventTitle, type EventsRead, type Trigger } from '../records/panel.ts'
import type { EventChoice } from '../records/trigger-def.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const COPY = RETARGETING_COPY.side.picker

/** How long typing must pause before the search starts, in ms. */
const TYPING_MS = 250
const SKELETONS = [0, 1, 2, 3, 4]

interface PickerBodyProps {
  current?: Trigger | undefined
  projectId?: string | undefined
  /** Whether only the events of the given project can be picked. */
  lock: boolean
  onPick: (choice: EventChoice) => void
}

export function PickerBody({ current, projectId, lock, onPick }: PickerBodyProps) {
  const { panel } = useRetargeting()
  const [chosen, setChosen] = useState(projectId)
  const [typed, setTyped] = useState('')
  const search = useDebounced(typed)
  const list = useRef<HTMLUListElement>(null)

  const { projects = [], status = 'loading', error = null } = panel?.projects ?? {}
  const offered = lock ? projects.filter(({ id }) => id === projectId) : projects
  const project = offered.find(({ id }) => id === chosen) ?? offered[0]
  const id = project?.id
  useEffect(() => void retargeting().loadPanelProjects(), [])
  useEffect(() => {
    if (id) void retargeting().loadPanelEvents(id, search)
  }, [id, search])

  const found = id ? panel?.events[eventsKey(id, search)] : undefined
  const shown = useLastFound(found, id)
  const pick = (event: PanelEvent) => {
    if (id) onPick({ projectId: id, event: event.name, title: eventTitle(event) })
  }

  const isChosen = ({ name }: PanelEvent) => name === current?.event && id === current.projectId
  const chosenFirst = (a: PanelEvent, b: PanelEvent) => Number(isChosen(b)) - Number(isChosen(a))

  /** Moves the focus between the search field and the rows with the arrow keys. */
  function walk(event: KeyboardEvent) {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    const rows = [...(list.current?.querySelectorAll('button') ?? [])]
    if (!step || rows.length === 0) {
      // Until the response arrives, the rows still belong to the previous search.
      const isAnswered = typed === search && found?.status === 'ready'
      const isInField = event.target instanceof HTMLInputElement
      if (event.key === 'Enter' && isInField && isAnswered) rows[0]?.click()
      return
    }
    event.preventDefault()
    const at = rows.findIndex((row) => row === document.activeElement)
    const field = event.currentTarget.querySelector('input')
    const next = rows[at + step]
    if (next) next.focus()
    else if (at + step < 0) field?.focus()
  }

  if (status === 'error') {
    return (
      <ErrorState
        title={COPY.shopsFailed}
        message={error}
        retryLabel={COPY.retry}
        onRetry={() => void retargeting().loadPanelProjects(true)}
      />
    )
  }
  if (status === 'ready' && offered.length === 0) {
    return <p className="py-8 text-center text-13 text-ink-3">{COPY.noShops}</p>
  }
  return (
    // Only handles key events that bubble up from the fields and rows.
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions
    <div onKeyDown={walk} className="flex min-h-0 flex-col gap-4">
      <div className="flex gap-2">
        <InputGroup icon={<Icon name="search" />} className="flex-1">
          <Input
            aria-label={COPY.search}
            placeholder={COPY.search}
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
          />
        </InputGroup>
        {offered.length > 1 ? (
          <Select value={id} onValueChange={setChosen}>
            <SelectTrigger aria-label={COPY.shop} className="w-44">
              <SelectValue />
            </SelectTrigger>
            <SelectContent>
              {offered.map((shop) => (
                <SelectItem key={shop.id} value={shop.id}>
                  {shop.name}
                </SelectItem>
              ))}
            </SelectContent>
          </Select>
        ) : (
          <span className="flex max-w-44 items-center truncate px-2 text-13 text-ink-3">
            {project?.name}
          </span>
        )}
      </div>

      <div
        aria-busy={found?.status !== 'ready'}
        className="-mx-3 h-[min(340px,calc(100vh-360px))] min-h-40 overflow-y-auto"
      >
        {!shown && found?.status !== 'error' && (
          <div className="flex flex-col gap-1.5 px-3">
            {SKELETONS.map((at) => (
              <Skeleton key={at} className="h-12" />
            ))}
          </div>
        )}
        {found?.status === 'error' && (
          <ErrorState
            title={COPY.failed}
            message={found.error}
            retryLabel={COPY.retry}
            onRetry={() => id && void retargeting().loadPanelEvents(id, search, { force: true })}
          />
        )}
        {shown && found?.status !== 'error' && (
          <ul ref={list} aria-label={COPY.list} className={cn(!found && 'opacity-50')}>
            {shown.events.toSorted(chosenFirst).map((event) => (
              <EventRow
                key={event.name}
                event={event}
                chosen={isChosen(event)}
                onPick={() => pick(event)}
              />
            ))}
            {shown.events.length === 0 && (
              <li className="py-8 text-center text-13 text-ink-3">
                {search ? COPY.none : COPY.empty}
              </li>
            )}
          </ul>
        )}
      </div>

      <div className="flex items-center justify-between gap-4">
        <DialogClose asChild>
          <Button variant="ghost" className="-ml-4">
            {COPY.cancel}
          </Button>
        </DialogClose>
        {shown && shown.total > 0 && (
          <span className="text-12 text-ink-3 tabular-nums">
            {shown.error ? COPY.moreFailed : COPY.shown(shown.events.length, totalOf(shown))}
          </span>
        )}
        <Button
          disabled={!shown?.hasMore || shown.loadingMore}
          className={cn(!shown?.hasMore && 'invisible')}
          onClick={() => id && void retargeting().loadPanelEvents(id, search, { more: true })}
        >
          {COPY.more}
        </Button>
      </div>
    </div>
  )
}

interface EventRowProps {
  event: PanelEvent
  chosen: boolean
  onPick: () => void
}

const EventRow = ({ event, chosen, onPick }: EventRowProps) => {
  const times = event.volume == null ? null : COPY.times(event.volume)
  return (
    <li>
      <button
        type="button"
        aria-current={chosen || undefined}
        onClick={onPick}
        className={cn(
          'flex min-h-13 w-full items-center gap-3 rounded-10 px-3 py-1.5 text-left -outline-offset-2 transition-colors duration-micro',
          chosen ? 'bg-blue-tint' : 'hover:bg-glass-1 focus-visible:bg-glass-1',
        )}
      >
        {chosen ? (
          <Tick />
        ) : (
          <span className="size-[18px] shrink-0 rounded-pill inset-shadow-[0_0_0_1.5px_var(--color-line-4)]" />
        )}
        <span className="min-w-0 flex-1">
          <span className="block truncate text-14 font-medium">{eventTitle(event)}</span>
          <span className="block truncate font-mono text-12 text-ink-3">{event.name}</span>
        </span>
        <span className="shrink-0 text-right text-12 text-ink-3 tabular-nums">
          {times && (
            <span className="block text-13">
              <span className="text-ink-1">{times.count}</span> {times.unit}
            </span>
          )}
          {event.lastSeen && formatRelativeTime(event.lastSeen)}
        </span>
      </button>
    </li>
  )
}

/**
 * The server's total includes events that are not offered. The exact number is known once all
 * events are loaded.
 */
const totalOf = ({ events, total, hasMore }: EventsRead) => (hasMore ? total : events.length)

/** The typed text, once typing has paused. */
function useDebounced(typed: string) {
  const [calm, setCalm] = useState(typed)
  useEffect(() => {
    const timer = setTimeout(() => setCalm(typed), TYPING_MS)
    return () => clearTimeout(timer)
  }, [typed])
  return useDeferredValue(calm)
}

/** Keeps the rows of the last search until those of the next one are loaded. */
function useLastFound(found: EventsRead | undefined, project: string | undefined) {
  const [last, setLast] = useState<{ events: EventsRead; project: string | undefined }>()
  const isReady = found?.status === 'ready'
  if (isReady && found !== last?.events) setLast({ events: found, project })
  if (isReady) return found
  return last?.project === project ? last?.events : undefined
}
