import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Button } from '../../../kit/button.tsx'
import { Icon } from '../../../kit/icon.tsx'
import { LoadingButton } from '../../../kit/loading-button.tsx'
import { Spinner } from '../../../kit/spinner.tsx'
import { musicSwitchIcon, useMusicSwitch } from '../../card/music-switch.ts'
import { useLibraryDownload } from '../../export/library-downloads.ts'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { VIEW_COPY } from '../view-copy.ts'

interface ViewActionsProps {
  item: LibraryItem
  onChanged: (item: LibraryItem) => void
}

/** What can be done with an item in the Library. */
export function ViewActions({ item, onChanged }: ViewActionsProps) {
  const { downloading, download } = useLibraryDownload(item)
  const music = useMusicSwitch(item, onChanged)
  return (
    <div className="grid grid-cols-2 gap-2 [&>button]:px-2">
      <Button size="sm" disabled={downloading} onClick={download}>
        <LoadingButton isLoading={downloading} loadingText={VIEW_COPY.extra.downloading}>
          <Icon name="download" />
          {LIBRARY_COPY.download}
        </LoadingButton>
      </Button>
      {music && (
        <Button
          size="sm"
          title={music.title}
          disabled={music.busy || music.locked}
          onClick={() => void music.toggle()}
        >
          {music.busy ? (
            <Spinner size="sm" tone="current" />
          ) : (
            <Icon name={musicSwitchIcon(music.removed)} />
          )}
          <span className="truncate">{music.label}</span>
        </Button>
      )}
    </div>
  )
}
