import { Skeleton } from '../../kit/progress/skeleton.tsx'

const TITLES = ['w-32', 'w-24', 'w-36', 'w-28']

/** Placeholders as high as the rows that will replace them. */
export const RowsLoading = ({ label }: { label: string }) => (
  <div aria-busy aria-label={label} className="animate-fade-in [animation-delay:150ms]">
    {TITLES.map((width) => (
      <div key={width} className="flex h-12 items-center gap-2.5 px-2.5">
        <Skeleton className="size-4 rounded-xs" />
        <div className="flex flex-col gap-1.5">
          <Skeleton className={`h-2.5 rounded-pill ${width}`} />
          <Skeleton className="h-2 w-16 rounded-pill" />
        </div>
      </div>
    ))}
  </div>
)
