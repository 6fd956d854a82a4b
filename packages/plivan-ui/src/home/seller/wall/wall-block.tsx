import { Button } from '../../../kit/buttons/button.tsx'
import { HOME_COPY } from '../../home-copy.ts'
import { type DiscoverRead, discoverReadState } from '../discover-read.ts'
import { InspirationWall } from './inspiration-wall.tsx'
import type { WallAd } from './wall-ads.ts'

const COPY = HOME_COPY.wall

interface WallBlockProps {
  read: DiscoverRead<WallAd>
  paused: boolean
  onOpen: (ad: WallAd, button: HTMLButtonElement) => void
}

/** The wall, and a line that says why it is empty. */
export function WallBlock({ read, paused, onOpen }: WallBlockProps) {
  const { remote, items, reload } = read
  const state = discoverReadState(read)
  return (
    <div className="relative mt-3">
      {remote.state === 'error' && (
        <div role="alert" className="flex items-center gap-3 py-1 text-14 text-ink-2">
          {remote.message || COPY.loadFallback}
          <Button size="sm" variant="ghost" onClick={reload}>
            {COPY.retry}
          </Button>
        </div>
      )}
      {state === 'empty' && <p className="py-1 text-14 text-ink-3">{COPY.empty}</p>}
      {state === 'loading' && <Shapes />}
      <InspirationWall ads={items} paused={paused} onOpen={onOpen} />
    </div>
  )
}

/** A placeholder for the columns. */
const Shapes = () => (
  <div
    aria-hidden
    className="grid h-105 animate-[fade-in_220ms_150ms_both] grid-cols-[repeat(auto-fit,minmax(200px,1fr))] grid-rows-1 gap-3 overflow-hidden mask-b-from-20%"
  >
    {Array.from({ length: 5 }, (_, at) => (
      <span key={at} className="rounded-md bg-glass-1" />
    ))}
  </div>
)
