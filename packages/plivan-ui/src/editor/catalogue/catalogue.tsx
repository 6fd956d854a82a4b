import type { Sticker } from '@plivan/contract/records/account.ts'
import { type MouseEvent, useMemo, useState } from 'react'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CATALOGUE, type CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import { DESIGN_LAYERS_MAX } from '../../overlays/entry/design-limits.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { useStickers } from '../entry/stickers-store.ts'
import { wordsFor } from '../layers/look-words.ts'
import { PanelHead, PanelNote } from '../panels/section.tsx'
import { Looks } from './looks.tsx'
import type { Measurer } from './measurer.ts'
import { hasMotion, matches, MOTION_FILTERS, type MotionFilter } from './search-looks.ts'
import { mineMatches, mineTiles, YourStickers } from './your-stickers.tsx'

const COPY = TEXT_EDITOR_COPY.add

interface CatalogueProps {
  words: DesignWords
  measurer: Measurer | null
  ready: boolean
  /** True if an overlay was refused because the video has the maximum number of them. */
  full: boolean
  uploading: boolean
  /** True when editing a still picture. */
  picture: boolean
  onPick: (entry: CatalogueEntry) => void
  onPicture: (sticker: Sticker) => void
  onUpload: (file: File) => void
  onLogoSettings?: () => void
}

/** Previews every look for this video and shows the shop's own pictures. */
export function Catalogue({
  words,
  measurer,
  ready,
  full,
  uploading,
  picture,
  onPick,
  onPicture,
  onUpload,
  onLogoSettings,
}: CatalogueProps) {
  const [query, setQuery] = useState('')
  const [chosen, setMotion] = useState<MotionFilter>('all')
  const motion = picture ? chosen : 'all'
  const { status, stickers } = useStickers()
  const sizes = useMemo(
    () =>
      new Map(
        CATALOGUE.map((entry) => [
          entry.id,
          measurer && measurer.measure(entry.id, wordsFor(entry, words)),
        ]),
      ),
    [measurer, words],
  )
  const isVisible = (entry: CatalogueEntry) =>
    // Hides end cards for pictures, which have no end and are mostly not tall enough.
    !(picture && entry.kind === 'full') && matches(entry, query) && hasMotion(entry, motion)
  const mine = mineTiles(stickers, status === 'ready' && onLogoSettings !== undefined)
  const visibleMine = motion === 'animated' ? [] : mine.filter((tile) => mineMatches(tile, query))
  const isEmpty = visibleMine.length === 0 && !CATALOGUE.some(isVisible)

  return (
    <div className="flex min-h-full flex-col gap-4 pb-10">
      <PanelHead title={picture ? COPY.pictureTitle : COPY.title}>
        {picture ? COPY.pictureLead : COPY.lead}
      </PanelHead>
      <div className="sticky top-0 z-2 -mt-2 -mb-1 flex flex-col gap-2 bg-bg-1 py-1">
        {/* Sticky, so that the reason for a refused overlay stays in sight. */}
        <PanelNote>{full && COPY.full(DESIGN_LAYERS_MAX)}</PanelNote>
        <InputGroup icon={<Icon name="search" />}>
          <Input
            type="search"
            fieldSize="sm"
            aria-label={COPY.search}
            placeholder={COPY.search}
            value={query}
            onChange={({ target }) => setQuery(target.value)}
          />
        </InputGroup>
      </div>
      {picture && (
        <Segmented
          size="sm"
          aria-label={COPY.motion}
          value={motion}
          onValueChange={(value) =>
            setMotion(MOTION_FILTERS.find((known) => known === value) ?? 'all')
          }
          options={MOTION_FILTERS.map((value) => ({ value, label: COPY.motions[value] }))}
          className="w-full [&>*]:flex-1"
        />
      )}
      <div role="presentation" className="contents" onClickCapture={dropSecondHalf}>
        <YourStickers
          tiles={mine}
          visible={visibleMine}
          {...{ ready, uploading, picture, onPicture, onUpload, onLogoSettings }}
        />
        <Looks {...{ words, sizes, isVisible, ready, picture, onPick }} />
      </div>
      {isEmpty && (
        <p className="text-13 text-ink-3">
          {query.trim() ? COPY.noMatch(query.trim()) : COPY.nothing}
        </p>
      )}
    </div>
  )
}

/** Ignores the second click of a double click, which would add the overlay twice. */
function dropSecondHalf(event: MouseEvent) {
  if (event.detail > 1) event.stopPropagation()
}
