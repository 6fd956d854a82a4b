import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { isWriting, offeredLinesOf, type WordField, type WordsState } from '../words/row-words.ts'

const COPY = PUBLISH_COPY.card

export interface IdeaLine {
  text: string
  /** The running ad that the line was taken from. */
  live?: { name: string; line: string } | undefined
}

interface SuggestionsListProps {
  field: WordField
  label: string
  live: IdeaLine['live']
  writing: WordsState | undefined
  /** The current text of the field. */
  current: string
  onChoose: (line: string) => void
  onMore: () => void
  onLeave: (to: 'trigger') => void
}

/** Suggested lines for one field. The arrow keys move between them, and Enter selects one. */
export function SuggestionsList({
  field,
  label,
  live,
  writing,
  current,
  onChoose,
  onMore,
  onLeave,
}: SuggestionsListProps) {
  const ids = useId()
  const list = useRef<HTMLDivElement>(null)
  const written = writing ? offeredLinesOf(writing, field) : []
  const lines: IdeaLine[] = [
    ...(live?.line ? [{ text: live.line, live }] : []),
    ...written.filter((text) => text !== live?.line).map((text) => ({ text })),
  ]
  const chosen = lines.findIndex(({ text }) => text === current)
  const [active, setActive] = useState(Math.max(chosen, 0))
  const idOf = (place: number) => `${ids}-${place}`

  useEffect(() => {
    document.getElementById(`${ids}-${active}`)?.scrollIntoView({ block: 'nearest' })
  }, [ids, active])

  function press(event: KeyboardEvent) {
    const last = lines.length - 1
    const moves: Record<string, number> = {
      ArrowDown: active >= last ? 0 : active + 1,
      ArrowUp: active <= 0 ? last : active - 1,
      Home: 0,
      End: last,
    }
    const next = moves[event.key]
    if (next !== undefined) setActive(next)
    else if (event.key === 'Enter' || event.key === ' ') {
      const line = lines[active]
      if (line) onChoose(line.text)
    } else if (event.key === 'Tab' && event.shiftKey) onLeave('trigger')
    else return
    event.preventDefault()
  }

  const isBusy = writing?.more === field || (writing !== undefined && isWriting(writing))
  const hasFailed = writing?.moreFailed === field || writing?.status === 'failed'
  return (
    <>
      {lines.length > 0 && (
        <div
          ref={list}
          role="listbox"
          aria-label={COPY.ideasFor(label)}
          aria-activedescendant={idOf(active)}
          tabIndex={0}
          onKeyDown={press}
          className="max-h-80 overflow-y-auto outline-none"
        >
          {lines.map(({ text, live: from }, place) => {
            const angle = from ? undefined : writing?.angles.get(text)
            return (
              <div
                key={text}
                id={idOf(place)}
                role="option"
                aria-selected={text === current}
                tabIndex={-1}
                onMouseMove={() => setActive(place)}
                // Keeps the focus in the list.
                onMouseDown={(event) => event.preventDefault()}
                onClick={() => onChoose(text)}
                onKeyDown={press}
                className={cn(
                  'flex cursor-default items-center gap-2 rounded-sm px-2.5 py-1.5 text-13',
                  place === active && 'bg-glass-2',
                )}
              >
                <span className="min-w-0 flex-1">
                  {from && (
                    <span className="block truncate text-12 text-ink-3">
                      {COPY.fromLive(from.name)}
                    </span>
                  )}
                  {angle && <Badge tone="violet">{angleName(angle)}</Badge>}
                  <span className="block whitespace-pre-line">{text}</span>
                </span>
                {text === current && <Icon name="check" size={14} className="text-blue-text" />}
              </div>
            )
          })}
        </div>
      )}
      <div className={cn(lines.length > 0 && 'mt-1 border-t border-line-1 pt-1')}>
        {hasFailed && !isBusy && (
          <p role="alert" className="px-2.5 py-1 text-12 text-red-text">
            {COPY.moreFailed}
          </p>
        )}
        <Button
          variant="ghost"
          size="sm"
          block
          className="justify-start px-2.5"
          aria-disabled={isBusy}
          onClick={onMore}
        >
          <LoadingButton isLoading={isBusy} loadingText={COPY.writing}>
            <Icon name="refresh" />
            {COPY.more}
          </LoadingButton>
        </Button>
      </div>
    </>
  )
}

const angleName = (angle: string) => {
  const known: Readonly<Record<string, string>> = COPY.angles
  return known[angle] ?? angle
}
