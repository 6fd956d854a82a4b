import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Badge } from '../../../kit/look/badge.tsx'
import type { Tone } from '../../../kit/look/tones.ts'
import { libraryKindOf } from '../../items/item-kind.ts'
import { libraryTextVersionOf } from '../../items/text-version.ts'
import type { LibraryTileTag } from '../../items/tile-tag.ts'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { VIEW_COPY } from '../view-copy.ts'

const { tags } = LIBRARY_COPY
const { states } = VIEW_COPY

interface StateTag {
  tone: Tone
  label: string
}

const BY_TAG: Partial<Record<LibraryTileTag, StateTag>> = {
  review: { tone: 'blue', label: tags.review },
  draft: { tone: 'amber', label: tags.draft },
  rejected: { tone: 'red', label: tags.rejected },
  archived: { tone: 'neutral', label: tags.archived },
}

function itemStateTag(item: LibraryItem, tag: LibraryTileTag | null): StateTag {
  const tagged = tag && BY_TAG[tag]
  if (tagged) return tagged
  if (item.verdict === 'rendering') return { tone: 'blue', label: states.rendering }
  if (libraryTextVersionOf(item)) return { tone: 'green', label: states.text }
  const kind = libraryKindOf(item)
  if (kind === 'key_frames') return { tone: 'neutral', label: states.keyFrames }
  const isUpload = kind === 'upload' || item.source === 'upload'
  return { tone: 'neutral', label: isUpload ? states.uploaded : states.ready }
}

export function ItemStateTag({ item, tag }: { item: LibraryItem; tag: LibraryTileTag | null }) {
  const { tone, label } = itemStateTag(item, tag)
  return <Badge tone={tone}>{label}</Badge>
}
