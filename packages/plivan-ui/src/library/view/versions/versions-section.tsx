import type { LibraryVersion } from '@plivan/contract/records/library.ts'
import { useEffect, useRef } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { cn } from '../../../lib/cn.ts'
import { cardDate } from '../../items/item-words.ts'
import { VIEW_COPY } from '../view-copy.ts'
import type { ItemVersions } from './use-item-versions.ts'

const COPY = VIEW_COPY.versions

interface VersionsSectionProps {
  versions: ItemVersions
  makerOf: (createdBy: string | null) => string | null
}

/** Lists the versions of an item that has more than one. */
export function VersionsSection({ versions, makerOf }: VersionsSectionProps) {
  const list = useRef<HTMLUListElement>(null)
  const { refocusRef } = versions
  useEffect(() => {
    const row = list.current?.querySelector<HTMLElement>(`[data-version="${refocusRef.current}"]`)
    if (!row) return
    refocusRef.current = null
    row.focus()
  })
  if (versions.list.length < 2) return null
  return (
    <SideSection title={COPY.title}>
      <ul ref={list} className="-mx-2 flex flex-col">
        {versions.list.map((entry) => (
          <VersionRow
            key={entry.version}
            entry={entry}
            maker={makerOf(entry.createdBy)}
            versions={versions}
          />
        ))}
      </ul>
    </SideSection>
  )
}

interface VersionRowProps {
  entry: LibraryVersion
  maker: string | null
  versions: ItemVersions
}

function VersionRow({ entry, maker, versions }: VersionRowProps) {
  const { version, thumbnailUrl, createdAt, current } = entry
  const { shown, using, watch, use } = versions
  const isOnScreen = version === shown?.version
  return (
    <li
      aria-current={current || undefined}
      className={cn(
        'relative flex h-12 items-center gap-2.5 rounded-sm px-2 transition-colors duration-micro',
        isOnScreen ? 'bg-glass-2' : 'hover:bg-glass-1',
      )}
    >
      <span className="grid h-9 w-7 shrink-0 place-items-center overflow-hidden rounded-4 bg-glass-2 text-ink-3">
        {thumbnailUrl ? (
          <CdnImg src={thumbnailUrl} drawn={28} alt="" className="size-full object-cover" />
        ) : (
          <Icon name="play" size={12} />
        )}
      </span>
      <div className="min-w-0 flex-1">
        <div className="flex items-center gap-2">
          <button
            type="button"
            data-version={version}
            aria-pressed={isOnScreen}
            title={(current ? COPY.watchInUse : COPY.watch)(version)}
            onClick={() => watch(version)}
            // Makes the whole row clickable.
            className="text-13 font-medium text-ink-1 outline-none before:absolute before:inset-0 before:rounded-sm before:-outline-offset-2 focus-visible:before:outline-2 focus-visible:before:outline-focus"
          >
            {COPY.version(version)}
          </button>
          {current && <Badge tone="green">{COPY.inUse}</Badge>}
        </div>
        <div className="truncate text-12 text-ink-3">
          {[cardDate(createdAt), maker].filter(Boolean).join(' · ')}
        </div>
      </div>
      {!current && !isOnScreen && (
        <Button
          variant="ghost"
          size="sm"
          aria-label={COPY.putInUse(version)}
          disabled={using !== null}
          onClick={() => use(version)}
          className="relative"
        >
          {using === version ? COPY.using : COPY.use}
        </Button>
      )}
    </li>
  )
}
