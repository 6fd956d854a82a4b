import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { skipToken, useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { queryClient } from '../../../core/reads/query-client.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { useCopyLink } from '../../card/copy-link.ts'
import { musicSwitchIcon, useMusicSwitch } from '../../card/music-switch.ts'
import { useAskTextBeforeUpload } from '../../entry/ask-text-before-upload.ts'
import { useCampaignUpload } from '../../entry/campaign-upload.ts'
import { videosOfSameChat } from '../../entry/upload-chat-result.ts'
import { useLibraryDownload } from '../../export/library-downloads.ts'
import { isDownloadable } from '../../grid/use-selection.ts'
import { libraryIsAd } from '../../items/item-kind.ts'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { useOpenLibraryEdit, useOpenRecreate } from '../../reuse/open-reuse.ts'
import { REUSE_COPY } from '../../reuse/reuse-copy.ts'
import { canRecreate } from '../../reuse/reuse-tickets.ts'
import { VIEW_COPY } from '../view-copy.ts'

interface ViewActionsProps {
  item: LibraryItem
  /** The list that contains the item and possibly its text versions. */
  items: readonly LibraryItem[]
  /** Replaces the default music switch. */
  music?: ReactNode
  /**
   * Whether the operator is asked for a verdict above these actions. The verdict comes first and
   * also accepts change requests.
   */
  deciding?: boolean
  onChanged: (item: LibraryItem) => void
  onClose: () => void
}

/** The actions for a Library item. */
export function ViewActions(props: ViewActionsProps) {
  const { item, items, music, deciding = false, onChanged, onClose } = props
  const openEdit = useOpenLibraryEdit(onClose)
  const openRecreate = useOpenRecreate(onClose)
  const { downloading, download } = useLibraryDownload(item)
  const upload = useCampaignUpload(({ open }) => open)
  const { copied, copy } = useCopyLink(item, 'preview')
  // Loaded early, so that the setting is known when the operator uploads the item.
  useAskTextBeforeUpload()
  // The upload suggests the item's text versions, which a view outside the Library does not list.
  const { data: found = items } = useQuery(
    {
      queryKey: ['videos-of-same-chat', item.id],
      queryFn: items.length > 1 ? skipToken : () => videosOfSameChat(item),
      staleTime: 0,
    },
    queryClient,
  )
  const listed = items.length > 1 ? items : found
  return (
    <div className="flex flex-col gap-2">
      {libraryIsAd(item) && isDownloadable(item) && (
        <Button
          variant={deciding ? 'secondary' : 'primary'}
          onClick={() => {
            onClose()
            upload({ items: [item], surface: 'video_view', listed })
          }}
        >
          <Icon name="megaphone" />
          {LIBRARY_COPY.upload}
        </Button>
      )}
      <div className="grid grid-cols-2 gap-2 [&>button]:px-2 [&>button:last-child:nth-child(odd)]:col-span-2">
        {!deciding && (
          <Button size="sm" onClick={() => void openEdit(item)}>
            <Icon name="pen-line" />
            <span className="truncate">{REUSE_COPY.edit.action}</span>
          </Button>
        )}
        {canRecreate(item) && (
          <Button
            size="sm"
            title={REUSE_COPY.recreate.actionTitle}
            onClick={() => void openRecreate(item)}
          >
            <Icon name="refresh" />
            {REUSE_COPY.recreate.action}
          </Button>
        )}
        <Button size="sm" disabled={downloading} onClick={download}>
          <LoadingButton isLoading={downloading} loadingText={VIEW_COPY.extra.downloading}>
            <Icon name="download" />
            {LIBRARY_COPY.download}
          </LoadingButton>
        </Button>
        <Button size="sm" onClick={() => void copy()}>
          <Icon name={copied ? 'check' : 'link'} className={copied ? 'text-green-text' : ''} />
          {LIBRARY_COPY.copyLink}
        </Button>
        {music === undefined ? <MusicTool item={item} onChanged={onChanged} /> : music}
      </div>
    </div>
  )
}

function MusicTool({ item, onChanged }: Pick<ViewActionsProps, 'item' | 'onChanged'>) {
  const music = useMusicSwitch(item, onChanged)
  if (!music) return null
  return (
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
  )
}
