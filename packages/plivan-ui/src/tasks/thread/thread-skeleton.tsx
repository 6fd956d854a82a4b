import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { SHEET_COPY } from './sheet-copy.ts'

/** Stands where a chat is being read. */
export const TaskSkeleton = () => (
  <div aria-busy aria-label={SHEET_COPY.loading} className="flex flex-col gap-4">
    <Skeleton className="ml-auto h-16 w-3/5 rounded-lg" />
    <div className="flex gap-3">
      <Skeleton className="size-6 rounded-7" />
      <Skeleton className="h-48 flex-1 rounded-14" />
    </div>
    <div className="flex gap-3">
      <Skeleton className="size-6 rounded-7" />
      <Skeleton className="h-6 w-1/2" />
    </div>
  </div>
)
