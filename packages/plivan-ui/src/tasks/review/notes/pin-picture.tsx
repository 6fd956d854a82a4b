import { type MouseEvent, useRef, useState } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { MediaButton } from '../../../kit/media/media-button.tsx'
import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { TileArt } from '../../../kit/tiles/tile-art.tsx'
import { cn } from '../../../lib/cn.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { Pins } from './pin.tsx'
import { pressedPoint, type Point } from './pressed-point.ts'
import type { ShownPin } from './shown-pins.ts'

interface PinPictureProps {
  media: LightboxMedia
  /** A label at the top left, such as "v1". */
  tag?: string | null
  pins?: readonly ShownPin[]
  /** The pin that is being placed. */
  pending?: Point | null
  /** Called with the pressed place. Undefined while no pin can be set. */
  onPin?: ((at: Point) => void) | undefined
  onOpen: () => void
  openLabel: string
  blurred?: boolean
  /**
   * Shows the whole picture instead of cropping it to the frame, so that the operator can judge all
   * of it.
   */
  whole?: boolean
  onSize?: (width: number, height: number) => void
}

/** A picture that fills its frame. A press on it pins a note. */
export function PinPicture({
  media,
  tag = null,
  pins = [],
  pending = null,
  onPin,
  onOpen,
  openLabel,
  blurred = false,
  whole = false,
  onSize,
}: PinPictureProps) {
  const button = useRef<HTMLButtonElement>(null)
  const picture = useRef<HTMLDivElement>(null)
  const [ratio, setRatio] = useState<number | null>(null)

  function press(event: MouseEvent) {
    if (onPin && picture.current) onPin(pressedPoint(event, picture.current))
    else onOpen()
  }

  return (
    <div className="[container-type:size] absolute inset-0 overflow-hidden rounded-[inherit]">
      <button
        ref={button}
        type="button"
        aria-label={onPin ? REVIEW_COPY.pointAt(media.name) : openLabel}
        onClick={press}
        onLoadCapture={({ target }) => {
          if (target instanceof HTMLImageElement) {
            setRatio(target.naturalWidth / target.naturalHeight || null)
          }
        }}
        className={cn(
          'absolute inset-0 rounded-[inherit] -outline-offset-2',
          onPin ? 'cursor-crosshair' : 'cursor-pointer',
          blurred && 'bg-black',
        )}
      >
        <TileArt place={button} {...{ media, blurred, whole, onSize }} />
        {media.kind === 'video' && !blurred && (
          <span className="pointer-events-none absolute inset-0 m-auto grid size-10 place-items-center rounded-pill bg-black/50">
            <Icon name="play" size={16} filled />
          </span>
        )}
      </button>
      {tag && <GlassLabel className="pointer-events-none absolute top-2 left-2">{tag}</GlassLabel>}
      <div
        ref={picture}
        style={ratio === null ? undefined : sizeOf(ratio, whole)}
        className={cn(
          'pointer-events-none absolute',
          ratio === null ? 'inset-0' : 'top-1/2 left-1/2 -translate-1/2',
        )}
      >
        <Pins pins={pins} pending={pending} />
      </div>
      {onPin && (
        <MediaButton
          size="icon-xs"
          aria-label={openLabel}
          title={openLabel}
          onClick={onOpen}
          // In a narrow frame, the label needs the full width.
          className="absolute top-2 right-2 @max-[130px]:top-8.5"
        >
          <Icon name="maximize" />
        </MediaButton>
      )}
    </div>
  )
}

/**
 * The size of the whole picture, including the cropped parts, so that the pins keep their places on
 * it.
 */
const sizeOf = (ratio: number, whole: boolean) => ({
  aspectRatio: ratio,
  width: `${whole ? 'min' : 'max'}(100cqw, ${ratio} * 100cqh)`,
})
