import { Icon } from '../../kit/look/icon.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { TilePicture } from '../../kit/tiles/tile-picture.tsx'

const PLACES = 3

/** The first posters, each partly behind the one before it. */
export function PosterStack({ posters }: { posters: readonly (string | null)[] }) {
  const shown = [...new Set(posters.flatMap((poster) => sanitizeUrl(poster) ?? []))].slice(
    0,
    PLACES,
  )
  if (shown.length === 0) {
    return (
      <span className="flex h-[78px] w-13 shrink-0 items-center justify-center rounded-6 bg-glass-2 text-ink-3">
        <Icon name="video" size={18} />
      </span>
    )
  }
  return (
    <span aria-hidden className="isolate flex shrink-0 items-center">
      {shown.map((poster, place) => (
        <span
          key={poster}
          className="h-[78px] w-13 origin-right overflow-hidden rounded-6 bg-bg-5 shadow-edge-strong not-first:-ml-9"
          style={{ scale: 1 - place * 0.14, zIndex: PLACES - place }}
        >
          <TilePicture src={poster} alt="" className="size-full object-cover" />
        </span>
      ))}
    </span>
  )
}
