import type { Variant } from '@plivan/contract/records/variant.ts'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { REVIEW_COPY } from '../review-copy.ts'

const COPY = REVIEW_COPY.full_view

interface CastProps {
  cast: NonNullable<Variant['cast']>
}

const wordsOf = ({ name, pinned }: CastProps['cast']) =>
  pinned ? COPY.person(name) : COPY.personPicked(name)

/** Who is on camera, and whether the operator chose that person. */
export const CastLine = ({ cast }: CastProps) => (
  <div className="flex min-w-0 items-center gap-2 text-13 text-ink-2">
    <Face photoUrl={cast.photoUrl} size={20} />
    <span className="truncate">{wordsOf(cast)}</span>
  </div>
)

/**
 * The person on camera in short form, after the name of a tile. The leading dot is hidden when the
 * text wraps to a new line.
 */
export const TileCast = ({ cast }: CastProps) => (
  <span
    title={wordsOf(cast)}
    data-pinned={cast.pinned}
    className="relative flex max-w-full items-center gap-1 font-normal text-ink-2 before:absolute before:-left-2 before:content-['·']"
  >
    <Face photoUrl={cast.photoUrl} size={16} />
    <span className="truncate">{cast.name}</span>
  </span>
)

const Face = ({ photoUrl, size }: { photoUrl: string | null; size: number }) =>
  photoUrl && (
    <CdnImg
      src={photoUrl}
      alt=""
      drawn={size}
      style={{ width: size, height: size }}
      className="shrink-0 rounded-pill object-cover"
    />
  )
