import { use, useRef, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SelectionBar } from '../../kit/tables/selection-bar.tsx'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { downloadLibraryPicks } from '../export/library-downloads.ts'
import { ListedRowsContext } from '../items/text-version.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import type { useSelection } from './use-selection.ts'

const COPY = LIBRARY_COPY.selection

/** The actions for the selected items. */
export function LibrarySelectionBar({ picks }: { picks: ReturnType<typeof useSelection> }) {
  const { items, hidden, anchor, clear } = picks
  const [downloading, setDownloading] = useState(false)
  const { open: upload } = useCampaignUpload()
  const listed = use(ListedRowsContext)
  const clearButton = useRef<HTMLButtonElement>(null)

  async function download() {
    setDownloading(true)
    await downloadLibraryPicks(items)
    setDownloading(false)
  }

  function leave() {
    const bar = clearButton.current?.closest('[role=toolbar]')
    const hadFocus = bar?.contains(document.activeElement) ?? false
    clear()
    if (hadFocus && anchor) requestAnimationFrame(() => focusTick(anchor))
  }

  return (
    <SelectionBar
      label={COPY.label}
      count={COPY.count(items.length)}
      note={hidden > 0 ? COPY.hidden(hidden) : items.length === 0 && COPY.hint}
      onClear={leave}
    >
      <Button
        size="sm"
        className="ml-2"
        disabled={items.length === 0 || downloading}
        onClick={() => void download()}
      >
        <LoadingButton isLoading={downloading} loadingText={COPY.downloading}>
          <Icon name="download" />
          {COPY.download}
        </LoadingButton>
      </Button>
      <Button
        size="sm"
        variant="primary"
        disabled={items.length === 0}
        onClick={() => upload({ items, surface: 'selection', listed: listed(), onAdded: clear })}
      >
        <Icon name="megaphone" />
        {LIBRARY_COPY.upload}
      </Button>
      <Button ref={clearButton} size="sm" variant="ghost" onClick={leave}>
        {COPY.clear}
      </Button>
    </SelectionBar>
  )
}

const focusTick = (id: string) =>
  document.querySelector<HTMLElement>(`[data-tile="${CSS.escape(id)}"] [role=checkbox]`)?.focus()
