import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { libraryExtraKindOf } from '../items/item-kind.ts'
import { libraryVersionMark } from '../items/item-versions.ts'
import type { LibraryTileTag } from '../items/tile-tag.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const COPY = LIBRARY_COPY.tags

interface CardLabelProps {
  item: LibraryItem
  tag: LibraryTileTag | null
  isNew: boolean
}

/** The labels at the top left of an item's tile. */
export function CardLabel({ item, tag, isNew }: CardLabelProps) {
  const extra = libraryExtraKindOf(item)
  const words = extra ? LIBRARY_COPY.extra[extra] : tag && tagWords(tag, item)
  return (
    <>
      {isNew && tag !== 'review' && <LibraryNewTag />}
      {words && <GlassLabel look={tag === 'review' ? 'blue' : 'glass'}>{words}</GlassLabel>}
    </>
  )
}

const LibraryNewTag = () => <GlassLabel look="white">{COPY.new}</GlassLabel>

function tagWords(tag: LibraryTileTag, item: LibraryItem) {
  if (tag === 'version') return COPY.version(item.version)
  const isText = tag === 'text' && item.textVersion !== undefined
  return tag !== 'text' || isText ? COPY[tag] : COPY.version(libraryVersionMark(item) ?? 1)
}
