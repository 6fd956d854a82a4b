import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cardDate } from '../../items/item-words.ts'
import { libraryTextPending, libraryTextVersionsOf } from '../../items/text-version.ts'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { VIEW_COPY } from '../view-copy.ts'

const COPY = LIBRARY_COPY.text

interface TextVersionsSectionProps {
  item: LibraryItem
  items: readonly LibraryItem[]
  onOpen: (item: LibraryItem) => void
}

/** The text versions that were made from an item. */
export function TextVersionsSection({ item, items, onOpen }: TextVersionsSectionProps) {
  const versions = item.textVersion ? [] : libraryTextVersionsOf(items, item.id)
  return (
    versions.length > 0 && (
      <SideSection title={VIEW_COPY.madeFromThis}>
        <div className="-mx-2 flex flex-col">
          {versions.map((version) => (
            <MadeRow key={version.id} version={version} onOpen={onOpen} />
          ))}
        </div>
      </SideSection>
    )
  )
}

interface MadeRowProps {
  version: LibraryItem
  onOpen: (item: LibraryItem) => void
}

const MadeRow = ({ version, onOpen }: MadeRowProps) => (
  <button
    type="button"
    onClick={() => onOpen(version)}
    className="flex h-9 items-center gap-2.5 rounded-sm px-2 text-left text-13 -outline-offset-2 transition-colors duration-micro hover:bg-glass-1"
  >
    <Icon name="type" size={16} className="text-ink-3" />
    <span className="min-w-0 flex-1 truncate font-medium text-ink-1">{version.name}</span>
    <MadeState version={version} />
  </button>
)

function MadeState({ version }: { version: LibraryItem }) {
  const pending = libraryTextPending(version)
  if (pending === 'rendering') {
    return <span className="text-12 text-blue-text">{COPY.busy[version.media]}</span>
  }
  if (pending === 'failed') {
    return <span className="text-12 text-red-text">{COPY.notSaved[version.media]}</span>
  }
  return <span className="text-12 text-ink-3 tabular-nums">{cardDate(version.createdAt)}</span>
}
