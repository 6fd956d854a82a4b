import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { LIBRARY_COPY } from '../library-copy.ts'
import { musicSwitchIcon, useMusicSwitch } from './music-switch.ts'

interface LibraryMusicToolProps {
  item: LibraryItem
  onChanged: (item: LibraryItem) => void
}

/** The music switch on a tile. */
export function LibraryMusicTool({ item, onChanged }: LibraryMusicToolProps) {
  const music = useMusicSwitch(item, onChanged)
  return (
    music && (
      <MediaButton
        size="icon-sm"
        aria-label={LIBRARY_COPY.waiting.actionLabel(music.label, item.name)}
        title={music.title}
        aria-busy={music.busy}
        disabled={music.busy || music.locked}
        onClick={() => void music.toggle()}
      >
        {music.busy ? <Spinner tone="current" /> : <Icon name={musicSwitchIcon(music.removed)} />}
      </MediaButton>
    )
  )
}
