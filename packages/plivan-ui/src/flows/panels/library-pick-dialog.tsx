import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogTitle,
  focusDialog,
} from '../../kit/layers/dialog.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { RenderTile } from '../../library/entry/render-tile.tsx'
import { useLibraryPicker } from '../../library/entry/use-library-picker.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.side.creative
const SKELETONS = Array.from({ length: 10 }, (_, at) => at)

interface LibraryPickDialogProps {
  open: boolean
  onClose: () => void
  onPick: (item: LibraryItem) => void
}

/** Picks one creative from the whole Library. Pressing a creative selects it and closes the dialog. */
export const LibraryPickDialog = ({ open, onClose, onPick }: LibraryPickDialogProps) => (
  <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
    <DialogContent size="lg" onOpenAutoFocus={focusDialog}>
      <div className="flex items-center gap-3.5 pr-8">
        <TileIcon tone="blue">
          <Icon name="layers" />
        </TileIcon>
        <div className="min-w-0">
          <DialogTitle>{COPY.pickTitle}</DialogTitle>
          <DialogDescription>{COPY.pickSub}</DialogDescription>
        </div>
      </div>
      <Creatives
        onPick={(item) => {
          onPick(item)
          onClose()
        }}
      />
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{COPY.pickCancel}</Button>
        </DialogClose>
      </DialogFooter>
    </DialogContent>
  </Dialog>
)

function Creatives({ onPick }: Pick<LibraryPickDialogProps, 'onPick'>) {
  const { status, items, ready, error, hasNextPage, loadMore, retry } = useLibraryPicker(true)
  const isFirst = status === 'loading'
  return (
    <div className="-mx-6 max-h-[calc(100vh-320px)] min-h-60 overflow-y-auto px-6 py-1">
      <ul aria-busy={isFirst} className="grid grid-cols-5 gap-x-3 gap-y-4 max-[800px]:grid-cols-3">
        {isFirst && SKELETONS.map((at) => <Skeleton key={at} className="h-44 rounded-md" />)}
        {ready.map((item) => (
          <li key={item.id}>
            <button
              type="button"
              title={item.name}
              onClick={() => onPick(item)}
              className="block w-full rounded-md text-left"
            >
              <span className="flex h-44 justify-center overflow-hidden rounded-md bg-glass-1">
                <RenderTile item={item} />
              </span>
              <span className="mt-1.5 block truncate text-13">{item.name}</span>
            </button>
          </li>
        ))}
      </ul>
      {status === 'ready' && items.length === 0 && (
        <p className="py-12 text-center text-13 text-ink-3">{COPY.pickEmpty}</p>
      )}
      {status === 'error' && (
        <ErrorState
          title={COPY.pickFailed}
          message={error}
          retryLabel={RETARGETING_COPY.retry}
          onRetry={retry}
          className="mt-3"
        />
      )}
      {hasNextPage && status !== 'error' && (
        <Button
          variant="ghost"
          className="mx-auto mt-4 flex"
          disabled={status !== 'ready'}
          onClick={loadMore}
        >
          {COPY.pickMore}
        </Button>
      )}
    </div>
  )
}
