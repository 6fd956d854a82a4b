import type { ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { Spinner } from '../progress/spinner.tsx'

/* The layer over the blurred picture of an unfinished tile. Presses pass through to the tile. */

interface CoverProps {
  className?: string
  children: ReactNode
}

const Cover = ({ className, children }: CoverProps) => (
  <div
    data-slot="tile-cover"
    className={cn(
      'pointer-events-none absolute inset-0 flex flex-col justify-center rounded-md p-3 pr-2 text-13 text-white',
      className,
    )}
  >
    {children}
  </div>
)

/** For work that has stopped until the operator answers. */
export const TileQuestion = ({ title, text }: { title: string; text?: string }) => (
  <Cover className="inset-ring inset-ring-amber">
    <span className="text-14 font-semibold">{title}</span>
    {text && <span className="mt-1 line-clamp-4 text-white/80">{text}</span>}
  </Cover>
)

/** For work with a known progress, in whole percent. */
export const TileProgress = ({ percent, text }: { percent: number; text: string }) => (
  <Cover className="justify-end overflow-hidden bg-linear-to-t from-black/50 to-transparent pb-5">
    <Spinner tone="current" className="absolute top-3 right-3" />
    <span className="text-24 font-semibold tabular-nums">{percent}%</span>
    <span className="text-white/80">{text}</span>
    <span className="absolute inset-x-0 bottom-0 h-1 bg-white/25">
      <span
        className="block h-full bg-white transition-[width] duration-container motion-reduce:transition-none"
        style={{ width: `${percent}%` }}
      />
    </span>
  </Cover>
)

/** For short work without a known progress. */
export const TileBusy = ({ text }: { text: string }) => (
  <Cover className="items-center gap-3 px-2 text-center">
    <Spinner size="md" tone="current" />
    {text}
  </Cover>
)

export const TileFailure = ({ text }: { text: string }) => (
  <Cover className="items-center gap-2 bg-black/45 px-2 text-center font-semibold">
    <Icon name="alert" className="text-[#ff9f97]" />
    {text}
  </Cover>
)
