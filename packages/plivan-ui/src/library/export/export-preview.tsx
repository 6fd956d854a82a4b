import type { LibraryExportSorting } from '@plivan/contract/records/library-actions.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useMemo } from 'react'
import { deviceTimeZone } from '../../core/api/query.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { num } from '../../lib/figures.ts'
import { EXPORT_COPY } from './export-copy.ts'
import type { ExportCatalogue } from './names/export-product.ts'
import { libraryExportTree, planLibraryExport } from './names/plan-library-export.ts'

const COPY = EXPORT_COPY.window
/** Two file names are enough to recognise a folder. */
const NAMES_SHOWN = 2

interface ExportPreviewProps {
  root: string
  items: readonly LibraryItem[]
  folders: LibraryExportSorting
  products: ExportCatalogue
}

/** The folders that an export creates, with the first files of each. */
export function ExportPreview({ root, items, folders, products }: ExportPreviewProps) {
  // Building thousands of names takes a moment, so it must not run on every keystroke.
  const branches = useMemo(() => {
    const options = { folders, products, ...deviceTimeZone(), frames: false }
    return libraryExportTree(planLibraryExport(items, options))
  }, [items, folders, products])

  return (
    <section
      aria-label={COPY.preview}
      // The preview scrolls, so it must be focusable by keyboard.
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
      tabIndex={0}
      className="flex max-h-44 flex-col gap-3 overflow-y-auto rounded-md bg-glass-1 p-3.5 text-13 -outline-offset-2"
    >
      {branches.map(({ folder, names }) => (
        <div key={folder} className="flex flex-col gap-1">
          <div className="flex items-center gap-2 font-medium text-ink-1">
            <Icon name="folder" size={14} className="text-ink-3" />
            <span className="min-w-0 flex-1 truncate">{folder ?? root}</span>
            <span className="text-12 text-ink-3 tabular-nums">{num(names.length)}</span>
          </div>
          {names.slice(0, NAMES_SHOWN).map((name) => (
            <div key={name} className="truncate pl-[22px] text-ink-3">
              {name}
            </div>
          ))}
          {names.length > NAMES_SHOWN && (
            <div className="pl-[22px] text-ink-4">{COPY.more(names.length - NAMES_SHOWN)}</div>
          )}
        </div>
      ))}
    </section>
  )
}
