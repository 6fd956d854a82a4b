import type { ExampleAd } from '@plivan/contract/records/content.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { LazyVideo } from '../../kit/media/lazy-video.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { CHAT_COPY } from './chats-copy.ts'

const COPY = CHAT_COPY.examples

interface ExampleTileProps {
  ad: ExampleAd
  onRecreate: () => void
}

/** An ad that plays under the pointer. */
export const ExampleTile = ({ ad: { title, video, poster }, onRecreate }: ExampleTileProps) => (
  <button
    type="button"
    aria-label={COPY.recreateLabel(title)}
    title={title}
    onClick={onRecreate}
    className="group relative aspect-9/16 flex-1 overflow-hidden rounded-md bg-glass-2"
  >
    <LazyVideo
      src={sanitizeUrl(video) ?? ''}
      poster={sanitizeUrl(poster)}
      attach="hover"
      hoverPlay
      tabIndex={-1}
      className="size-full object-cover"
    />
    {/* Without the pointer's events, or the clip would stop below it. */}
    <span className="pointer-events-none absolute inset-x-2 bottom-2 flex h-9 items-center justify-center gap-1.5 rounded-sm bg-white text-13 font-semibold text-[#15161b] opacity-0 transition-opacity duration-micro group-hover:opacity-100 group-focus-visible:opacity-100">
      <Icon name="refresh" size={14} />
      {COPY.recreate}
    </span>
  </button>
)
