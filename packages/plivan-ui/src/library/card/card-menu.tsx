import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useRef } from 'react'
import { Icon } from '../../kit/icon.tsx'
import { MediaButton } from '../../kit/media-button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/menu.tsx'
import { Spinner } from '../../kit/spinner.tsx'
import { useLibraryDownload } from '../export/library-downloads.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { useCopyLink } from './copy-link.ts'
import { musicSwitchIcon, useMusicSwitch } from './music-switch.ts'

interface LibraryCardMenuProps {
  item: LibraryItem
  onChanged: (item: LibraryItem) => void
  onRename: () => void
}

export function LibraryCardMenu({ item, onChanged, onRename }: LibraryCardMenuProps) {
  const music = useMusicSwitch(item, onChanged)
  const { downloading, download } = useLibraryDownload(item)
  const { copied, copy } = useCopyLink(item, 'card_menu')
  const isRenaming = useRef(false)

  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <MediaButton size="icon-sm" aria-label={COPY.card.more(item.name)}>
          <Icon name="more-vertical" />
        </MediaButton>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="end"
        className="min-w-45"
        onCloseAutoFocus={(event) => {
          // The name field has taken the focus.
          if (isRenaming.current) event.preventDefault()
          isRenaming.current = false
        }}
      >
        <DropdownMenuItem
          onSelect={() => {
            isRenaming.current = true
            onRename()
          }}
        >
          <Icon name="edit" />
          {COPY.card.rename}
        </DropdownMenuItem>
        {music && (
          <DropdownMenuItem
            title={music.title}
            disabled={music.busy || music.locked}
            onSelect={() => void music.toggle()}
          >
            {music.busy ? <Spinner /> : <Icon name={musicSwitchIcon(music.removed)} />}
            {music.label}
          </DropdownMenuItem>
        )}
        <DropdownMenuSeparator />
        <DropdownMenuItem disabled={downloading} onSelect={download}>
          {downloading ? <Spinner /> : <Icon name="download" />}
          {COPY.download}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => void copy()}>
          <Icon name={copied ? 'check' : 'link'} className={copied ? 'text-green-text' : ''} />
          {COPY.copyLink}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
