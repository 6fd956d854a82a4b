import { type FilmstripSprite, stripTiles } from '../../kit/media/filmstrip.ts'

interface FramesProps {
  strip: FilmstripSprite | null
  sourceDuration: number
  /** Where the section starts in the source, in seconds. */
  from: number
  span: number
  pxPerSecond: number
  /** The height of the strip in px. */
  height: number
}

/**
 * The frames of a section of the source, side by side. They all come from one image, which the lane
 * sets as `--strip`.
 */
export function Frames({ strip, sourceDuration, from, span, pxPerSecond, height }: FramesProps) {
  if (!strip) return null
  const width = (strip.frameWidth * height) / strip.height
  const drawn = { frames: strip.frames, frameWidth: width }
  return (
    <span aria-hidden className="absolute inset-0 flex overflow-hidden">
      {stripTiles(drawn, sourceDuration, from, span, pxPerSecond).map((frame, at) => (
        <span
          key={at}
          className="h-full shrink-0 bg-(image:--strip)"
          style={{
            width,
            backgroundSize: `${width * strip.frames}px 100%`,
            backgroundPositionX: -frame * width,
          }}
        />
      ))}
    </span>
  )
}
