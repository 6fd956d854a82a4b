import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { FilmWords } from '../../src/films/film-job.ts'
import { type Room, roomOf } from '../../src/media/made/rooms.ts'
import { nearing, wholeView } from './camera.ts'
import { fitPhoto } from './fit-photo.ts'
import type { Photo } from './open-photo.ts'
import { drawText, lettersOf, risen, setText } from './set-words.ts'
import type { DrawShot, Stage } from './stage.ts'

/** How much of the last shot the photo takes, unless the offer needs more. */
const PHOTO_SHARE = 0.58
const OFFER_SHARE = 0.5
const PRICE_DELAY_SECONDS = 0.25
const CALL_DELAY_SECONDS = 0.45

/** The last shot: the product with its name, its price and what to do now. */
export function endPainter(stage: Stage, photo: Photo | null, words: FilmWords) {
  const { frame, side, isWide, look, wall, panel } = stage
  const share = isWide ? PHOTO_SHARE : Math.min(PHOTO_SHARE, 1 - (OFFER_SHARE * side) / frame.h)
  return (): DrawShot => {
    const room = roomOf(look)
    const [picture, offer] = placesOf(frame, { isWide, share: photo ? share : 0 })
    const drawWall = wall(frame, room)
    const shown = photo && fitPhoto(photo, picture)
    const drawPicture = shown && panel(shown, picture)
    const drawOffer = offerPainter(stage, offer, words, room)
    return (seconds, part) => {
      drawWall()
      if (shown) drawPicture?.(nearing(wholeView(shown, picture), part))
      drawOffer(seconds)
    }
  }
}

function placesOf(
  { w, h }: Box,
  { isWide, share }: { isWide: boolean; share: number },
): [Box, Box] {
  const margin = 0.08 * Math.min(w, h)
  return isWide
    ? [
        { x: (1 - share) * w, y: 0, w: share * w, h },
        { x: 1.4 * margin, y: margin, w: (1 - share) * w - 2.4 * margin, h: h - 2 * margin },
      ]
    : [
        { x: 0, y: 0, w, h: share * h },
        {
          x: margin,
          y: share * h + margin / 2,
          w: w - 2 * margin,
          h: (1 - share) * h - 1.5 * margin,
        },
      ]
}

/** Name, price and call stand below each other, in the middle of the box. */
function offerPainter(
  stage: Stage,
  box: Box,
  { name, price, call }: FilmWords,
  { ink, light }: Room,
) {
  const { context, side, size, align, look } = stage
  const small = 0.052 * side
  const rest = (price ? 1.8 * small : 0) + (call ? 3.2 * small : 0)
  const top = { ...box, h: box.h - rest }
  const named = setText(context, name, lettersOf(look), top, { size, align, stands: 'top' })
  const down = (box.h - rest - (named.bottom - named.top)) / 2
  const plain = lettersOf(0)
  const priceBox = { ...box, y: named.bottom + 0.3 * small, h: 1.5 * small }
  const priced = setText(context, price, plain, priceBox, {
    size: 1.15 * small,
    align,
    stands: 'top',
  })
  const button = { y: named.bottom + rest - 2.3 * small, h: 2.3 * small }
  // So low that a long call gets smaller letters rather than a second line.
  const line = { y: button.y + 0.55 * small, h: 1.2 * small }
  const callBox = { ...line, x: box.x + small, w: box.w - 2 * small }
  const called = setText(context, call, plain, callBox, {
    size: 0.9 * small,
    align,
    stands: 'middle',
  })
  const width = called.width + 2 * small
  const left = align === 'left' ? box.x : box.x + (box.w - width) / 2

  return (seconds: number) => {
    context.save()
    context.translate(0, down)
    drawText(context, named, ink, seconds)
    drawText(context, priced, ink, seconds - PRICE_DELAY_SECONDS)
    if (call) {
      context.globalAlpha = risen(seconds - CALL_DELAY_SECONDS)
      context.fillStyle = ink
      context.beginPath()
      context.roundRect(left, button.y, width, button.h, button.h / 2)
      context.fill()
      drawText(context, called, light, seconds - CALL_DELAY_SECONDS)
    }
    context.restore()
  }
}
