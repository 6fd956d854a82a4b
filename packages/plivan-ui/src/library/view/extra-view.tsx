import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaPlayer } from '../../kit/player/media-player.tsx'
import { useLibraryDownload } from '../export/library-downloads.ts'
import { libraryFramesOf } from '../items/item-kind.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { VIEW_COPY } from './view-copy.ts'

const COPY = VIEW_COPY.extra
const COLUMNS_MAX = 4

interface ExtraViewProps {
  /** An upload or the key frames of a video; null closes the view. */
  item: LibraryItem | null
  onClose: () => void
}

/** Shows an item of the Library that is not an ad. */
export const ExtraView = ({ item, onClose }: ExtraViewProps) => (
  <Dialog open={item !== null} onOpenChange={(open) => !open && onClose()}>
    {item && <ExtraContent item={item} onClose={onClose} />}
  </Dialog>
)

function ExtraContent({ item, onClose }: { item: LibraryItem; onClose: () => void }) {
  const { downloading, download } = useLibraryDownload(item)
  const frames = libraryFramesOf(item)
  return (
    <DialogContent size={frames.length > 2 ? 'lg' : 'md'}>
      <DialogHeader>
        <DialogTitle>{item.name}</DialogTitle>
        <DialogDescription>
          {frames.length > 0
            ? COPY.frames(frames.length)
            : item.media === 'video'
              ? COPY.video
              : COPY.picture}
        </DialogDescription>
      </DialogHeader>
      <ExtraMedia item={item} frames={frames} />
      <DialogFooter>
        <Button variant="ghost" onClick={onClose}>
          {COPY.close}
        </Button>
        <Button variant="primary" disabled={downloading} onClick={download}>
          <LoadingButton isLoading={downloading} loadingText={COPY.downloading}>
            <Icon name="download" />
            {LIBRARY_COPY.download}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </DialogContent>
  )
}

interface ExtraMediaProps {
  item: LibraryItem
  frames: ReturnType<typeof libraryFramesOf>
}

function ExtraMedia({ item, frames }: ExtraMediaProps) {
  if (frames.length > 0) {
    const columns = Math.min(frames.length, COLUMNS_MAX)
    return (
      <div
        className="grid gap-3"
        style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
      >
        {frames.map(({ index, url }) => (
          <figure key={index} className={frames.length === 1 ? 'max-w-80' : undefined}>
            <img
              src={url}
              loading="lazy"
              decoding="async"
              alt={VIEW_COPY.frame(index)}
              className="w-full rounded-md"
            />
            <figcaption className="pt-1.5 text-12 text-ink-3">{VIEW_COPY.frame(index)}</figcaption>
          </figure>
        ))}
      </div>
    )
  }
  if (item.media === 'video') {
    return (
      <MediaPlayer
        media={{ url: item.url, name: item.name, poster: item.posterUrl }}
        shortcuts
        mediaClassName="mx-auto max-h-[60vh]"
        className="rounded-md"
      />
    )
  }
  return (
    <img
      src={item.url}
      alt={item.name}
      className="mx-auto max-h-[60vh] max-w-full rounded-md object-contain"
    />
  )
}
