import { type KeyboardEvent, useState } from 'react'
import { nextBox } from '../../kit/watch/next-box.ts'
import { CATALOGUE, type CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'
import { animatedIds } from '../../overlays/entry/motion.ts'
import { ADDS_WORDS } from '../edit-words.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { MeasuredSize } from '../layers/size-layer.ts'
import { CatalogueTile } from './look-tile.tsx'
import { catalogueGroups } from './search-looks.ts'

interface LooksProps {
  words: DesignWords
  /** Null for a look that is not measured yet. */
  sizes: ReadonlyMap<string, MeasuredSize | null>
  isVisible: (entry: CatalogueEntry) => boolean
  ready: boolean
  /** True when editing a still picture. */
  picture: boolean
  onPick: (entry: CatalogueEntry) => void
}

/** The looks, group by group. They share one tab stop, and the arrow keys move between them. */
export function Looks({ words, sizes, isVisible, ready, picture, onPick }: LooksProps) {
  const [latest, setLatest] = useState<CatalogueEntry | null>(null)
  const stop = latest && isVisible(latest) ? latest : CATALOGUE.find(isVisible)
  return (
    <div
      role="toolbar"
      // One of the buttons is the tab stop.
      tabIndex={-1}
      aria-orientation="vertical"
      aria-label={TEXT_EDITOR_COPY.add.looks}
      onKeyDown={walk}
      {...{ [ADDS_WORDS]: true }}
      className="flex flex-col gap-4 outline-none"
    >
      {catalogueGroups.map(({ id, name, entries }) => (
        <section key={id} aria-label={name} hidden={!entries.some(isVisible)}>
          <h3 className="sticky top-9 z-1 bg-bg-1 pb-2 text-13 font-semibold text-ink-1">{name}</h3>
          <div className="grid grid-cols-2 gap-x-2 gap-y-2.5">
            {entries.map((entry) => (
              <CatalogueTile
                key={entry.id}
                entry={entry}
                words={words}
                size={sizes.get(entry.id) ?? null}
                hidden={!isVisible(entry)}
                ready={ready}
                onPick={onPick}
                picture={picture}
                animated={picture && animatedIds().has(entry.id)}
                tabIndex={entry === stop ? 0 : -1}
                onFocus={() => setLatest(entry)}
              />
            ))}
          </div>
        </section>
      ))}
    </div>
  )
}

function walk(event: KeyboardEvent<HTMLElement>) {
  const { currentTarget, target, key, altKey, ctrlKey, metaKey } = event
  if (altKey || ctrlKey || metaKey) return
  const tiles = [...currentTarget.querySelectorAll<HTMLElement>('button:not([hidden])')]
  const boxes = tiles.map((tile) => tile.getBoundingClientRect())
  const next = nextBox(
    key,
    boxes,
    tiles.findIndex((tile) => tile === target),
  )
  if (next === undefined) return
  event.preventDefault()
  tiles[next]?.focus()
}
