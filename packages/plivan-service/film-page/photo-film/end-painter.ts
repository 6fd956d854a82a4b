import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { FilmWords } from '../../src/films/film-job.ts'
import type { Room } from '../../src/media/made/rooms.ts'
import { contextOf } from './canvas-of.ts'
import type { Photo } from './open-photo.ts'
import { makeProp } from './prop.ts'
import { drawText, lettersOf, easeOut, setText } from './set-words.ts'
import type { DrawShot, Stage } from './stage.ts'

const PRICE_DELAY_SECONDS = 0.3
const CALL_DELAY_SECONDS = 0.55
const SHOP_DELAY_SECONDS = 0.8

/** Darker logos are invisible in a dark room, and lighter ones in a bright room. */
const SEEN = { atNight: 110, byDay: 215 }
/** From this average opacity on, a logo has a background of its own, which may have round corners. */
const WHOLE = 240

/** The last shot: the product with its name, price, call to action and shop. */
export function endPainter(
  stage: Stage,
  photo: Photo | null,
  words: FilmWords,
  logo: OffscreenCanvas | null,
): DrawShot {
  const { context, width, height, isWide, side, room: roomAt } = stage
  const room = roomAt(0)
  const middle = isWide ? 0.29 * width : 0.5 * width
  const share = height > 1.5 * width ? 0.56 : 0.5
  // When the operator wants the words at the top, the offer goes there as well.
  const isAbove = !isWide && stage.place === 'top'
  const floor = (isWide ? 0.84 : isAbove ? 0.93 : share) * height
  const horizon = floor - 0.08 * side
  const drawRoom = stage.scenery({ room, horizon, middle, light: 'window', backing: 'arch' })
  const offer: Box = isWide
    ? { x: 0.55 * width, y: 0.1 * height, w: 0.39 * width, h: 0.8 * height }
    : {
        x: 0.08 * width,
        y: (isAbove ? 0.075 : share + 0.035) * height,
        w: 0.84 * width,
        h: (0.92 - share) * height,
      }
  const whole: Box = { x: 0.1 * width, y: 0.1 * height, w: 0.8 * width, h: 0.8 * height }
  const drawOffer = offerPainter(stage, photo ? offer : whole, words, room, logo)
  if (!photo) {
    return (part, read) => {
      drawRoom(0, part)
      drawOffer(read)
    }
  }
  // In a print of a whole photo, the product can only be enlarged by cropping the photo.
  const seen = stage.isNear && !photo.isAlone ? { ...photo, picture: nearer(photo) } : photo
  const ratio = seen.picture.width / seen.picture.height
  const roomy = {
    w: isWide ? 0.42 * width : 0.62 * width,
    h: isWide ? 0.66 * height : (share - 0.09) * height,
  }
  const tall = (stage.isNear && photo.isAlone ? 1.2 : 1) * Math.min(roomy.h, roomy.w / ratio)
  const prop = makeProp({ photo: seen, room, height: 1.06 * tall })
  return (part, read) => {
    drawRoom(0, part)
    const landing = 0.04 * Math.exp(-part * 9)
    prop.draw(context, { x: middle, y: floor, height: tall * (1 + 0.05 * part + landing) }, part)
    drawOffer(read)
  }
}

/** The share of a photo's width and height that a close-up shows. */
const NEAR = 0.6

/** The part of a photo around its product. */
export function nearer({ picture, product: [from, to] }: Photo) {
  const part = new OffscreenCanvas(NEAR * picture.width, NEAR * picture.height)
  const left = Math.min(1 - NEAR, Math.max(0, (from + to - NEAR) / 2))
  contextOf(part).drawImage(picture, -left * picture.width, -0.6 * (1 - NEAR) * picture.height)
  return part
}

/** Draws name, price, call to action and shop below each other. */
function offerPainter(
  stage: Stage,
  box: Box,
  { name, price, call, shop }: FilmWords,
  { ink, light, isDark }: Room,
  logo: OffscreenCanvas | null,
) {
  const { context, side, size, align, look, isWide } = stage
  const small = 0.056 * side
  const heights = {
    price: price ? 1.75 * small : 0,
    call: call ? 2.7 * small : 0,
    shop: shop ? 2 * small : logo ? 3 * small : 0,
  }
  const rest = heights.price + heights.call + heights.shop
  const plain = lettersOf(0)
  const named = setText(
    context,
    name,
    lettersOf(look),
    { ...box, h: Math.max(small, box.h - rest) },
    {
      size: 0.95 * size,
      align,
      stands: 'top',
    },
  )
  const down =
    isWide || box.h > 0.7 * stage.height
      ? Math.max(0, (box.h - rest - (named.bottom - named.top)) / 2)
      : 0
  let y = named.bottom + 0.12 * small
  const priced = setText(
    context,
    price,
    plain,
    { ...box, y, h: 1.34 * small },
    { size: 1.12 * small, align, stands: 'top' },
  )
  y += heights.price + 0.45 * small
  const called = setText(
    context,
    call,
    plain,
    { ...box, x: box.x + 0.8 * small, w: box.w - 1.6 * small, y: y + 0.45 * small, h: 1.1 * small },
    { size: 0.8 * small, align, stands: 'top' },
  )
  const button = { y, w: called.width + 1.6 * small, h: 1.75 * small }
  const left = align === 'left' ? box.x : box.x + (box.w - button.w) / 2
  y += heights.call
  // Without the shop's name next to it, a logo can be larger.
  const high = logo ? (shop ? 1.15 : 2.6) * small : 0
  // Wide logos usually contain a name, which is only readable if they are as high as a round logo.
  const mark = logo ? high * Math.min(4, Math.max(1, logo.width / logo.height)) : 0
  const beside = shop ? mark + 0.35 * high : mark
  const owner = setText(
    context,
    shop,
    plain,
    { ...box, y: y + 0.2 * small, h: small, w: box.w - mark - 0.4 * high },
    { size: 0.72 * small, align: 'left', stands: 'top' },
  )
  const ownerWidth = owner.width + beside
  const ownerLeft = align === 'left' ? box.x : box.x + (box.w - ownerWidth) / 2
  const ownerY = y
  const isLost = logo !== null && isLikeWall(logo, isDark)

  return (seconds: number) => {
    context.save()
    context.translate(0, down)
    drawText(context, named, ink, seconds)
    if (price) drawText(context, priced, ink, seconds - PRICE_DELAY_SECONDS)
    if (call) {
      context.globalAlpha = easeOut(seconds - CALL_DELAY_SECONDS)
      context.fillStyle = ink
      context.beginPath()
      context.roundRect(left, button.y, button.w, button.h, button.h / 2)
      context.fill()
      drawText(context, called, light, seconds - CALL_DELAY_SECONDS)
    }
    if (shop || logo) {
      const shown = easeOut(seconds - SHOP_DELAY_SECONDS)
      context.globalAlpha = shown
      if (logo) {
        const scale = Math.min(mark / logo.width, high / logo.height)
        const [w, h] = [logo.width * scale, logo.height * scale]
        const [x, top] = [ownerLeft + (mark - w) / 2, ownerY + (high - h) / 2]
        if (isLost) {
          const edge = 0.15 * high
          context.fillStyle = ink
          context.beginPath()
          context.roundRect(x - edge, top - edge, w + 2 * edge, h + 2 * edge, edge)
          context.fill()
        }
        context.drawImage(logo, x, top, w, h)
      }
      context.translate(ownerLeft - box.x + beside, 0)
      drawText(context, owner, ink, seconds - SHOP_DELAY_SECONDS)
    }
    context.restore()
    context.globalAlpha = 1
  }
}

/** Whether a logo without a background would be invisible on the wall. */
function isLikeWall(logo: OffscreenCanvas, isDark: boolean) {
  const small = contextOf(new OffscreenCanvas(1, 1))
  small.imageSmoothingQuality = 'high'
  small.drawImage(logo, 0, 0, 1, 1)
  const [r = 0, g = 0, b = 0, cover = 0] = small.getImageData(0, 0, 1, 1).data
  const light = (r + g + b) / 3
  if (cover > WHOLE) return false
  return isDark ? light < SEEN.atNight : light > SEEN.byDay
}
