import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { SpinnerChip } from '../../kit/progress/spinner.tsx'
import { useInfiniteSentinel } from '../../kit/tables/infinite-sentinel.ts'
import type { useLibraryPicker } from '../entry/use-library-picker.ts'
import { PICKER_COPY as COPY } from './picker-copy.ts'
import { PickerTile } from './picker-tile.tsx'

/** How many more items are rendered at a time. */
const DRAWN_STEP = 60

interface PickerListProps {
  reader: ReturnType<typeof useLibraryPicker>
  /** The items that match the search. */
  fitting: readonly LibraryItem[]
  picked: readonly LibraryItem[]
  isHere?: ((item: LibraryItem) => boolean) | undefined
  onToggle: (item: LibraryItem, ticked: boolean) => void
}

/** The matching items. Loads further pages automatically until they fill the list. */
export function PickerList({ reader, fitting, picked, isHere, onToggle }: PickerListProps) {
  const { status, items, error, hasNextPage, loadMore, retry } = reader
  const [root, setRoot] = useState<HTMLElement | null>(null)
  const [drawn, setDrawn] = useState(DRAWN_STEP)
  const hasUndrawn = drawn < fitting.length
  const end = useInfiniteSentinel({
    enabled: root !== null && (hasUndrawn || (status === 'ready' && hasNextPage)),
    root,
    onIntersect: () => (hasUndrawn ? setDrawn(drawn + DRAWN_STEP) : loadMore()),
  })
  const isFirst = status === 'loading'
  return (
    <div
      ref={setRoot}
      className="-mx-6 h-[min(560px,calc(100vh-352px))] min-h-60 [scrollbar-gutter:stable] overflow-y-auto py-1 pr-4 pl-6"
    >
      <div
        role="group"
        aria-label={COPY.list}
        aria-busy={isFirst}
        className="flex flex-wrap gap-x-3 gap-y-4"
      >
        {isFirst &&
          Array.from({ length: 12 }, (_, at) => (
            <Skeleton key={at} className="h-56 w-31.5 rounded-md" />
          ))}
        {fitting.slice(0, drawn).map((item) => (
          <PickerTile
            key={item.id}
            item={item}
            on={picked.some(({ id }) => id === item.id)}
            here={isHere?.(item) ?? false}
            onToggle={onToggle}
          />
        ))}
      </div>
      <div ref={end} />
      {status === 'error' && (
        <ErrorState
          title={items.length > 0 ? COPY.moreFailed : COPY.failed}
          message={error}
          retryLabel={COPY.retry}
          onRetry={retry}
          className="mt-4"
        />
      )}
      {!isFirst && status !== 'error' && hasNextPage && fitting.length < DRAWN_STEP && (
        <SpinnerChip tone="quiet" className="mx-auto mt-4 flex w-fit">
          {COPY.lookingOn(items.length)}
        </SpinnerChip>
      )}
      {status === 'ready' && !hasNextPage && fitting.length === 0 && (
        <p className="mt-4 text-center text-13 text-ink-3">
          {items.length > 0 ? COPY.noneFound : COPY.empty}
        </p>
      )}
    </div>
  )
}
