import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { Room } from '../../src/media/made/rooms.ts'
import { nearer } from './end-painter.ts'
import { makeGiftBox } from './gift-box.ts'
import { LIGHTS } from './light.ts'
import type { Photo } from './open-photo.ts'
import { makeProp } from './prop.ts'
import type { Backing } from './scenery.ts'
import type { Shot, ShotKind } from './shots.ts'
import { type DrawShot, FAR, type Stage } from './stage.ts'
import { fillsFrame, wholePhoto } from './whole-photo.ts'

/** How quickly a shot settles after a cut, as a share of its length. */
const LANDING = 0.12
const BEATS_IN_SHOT = 4

type Painters = Record<ShotKind, (shot: Shot) => DrawShot>

/** Prepares the shots of a film. */
export function shotPainters(stage: Stage, photo: Photo | null): Painters {
  const { context, width, height, side, isWide, isBelow, spot, wordBox, write, look } = stage
  const { room: roomAt } = stage

  const lightFor = ({ place }: Shot) => LIGHTS[(look + place) % 3] ?? 'window'

  /** The height at which a product fills its spot. */
  const fitting = (ratio: number, share = 1) =>
    (stage.isFar ? FAR : 1) * share * Math.min(spot.h, spot.w / ratio)

  function scenery(shot: Shot, room: Room, backing?: Backing, floor = spot.floor) {
    const horizon = floor - 0.1 * side
    return stage.scenery({
      room,
      horizon,
      light: lightFor(shot),
      middle: spot.x,
      ...(backing && { backing }),
    })
  }

  const ratioOf = ({ picture }: Photo) => picture.width / picture.height

  /** The product in a room. It comes closer, and moves more than the wall behind it. */
  function standing(backing?: Backing) {
    return (shot: Shot): DrawShot => {
      if (!photo) return words(shot)
      const room = roomAt(shot.place)
      const drawRoom = scenery(shot, room, backing)
      const seen = stage.isNear && !photo.isAlone ? { ...photo, picture: nearer(photo) } : photo
      const tall = fitting(ratioOf(seen), backing === 'arch' ? 0.86 : 1)
      const prop = makeProp({ photo: seen, room, height: 1.08 * tall })
      const drawWords = write(shot.text, room.ink)
      const hand = shot.place % 2 === 0 ? 1 : -1
      return (part, read) => {
        const aside = hand * (part - 0.5) * 0.02 * width
        drawRoom(0.5 * aside, part)
        const at = {
          x: spot.x + 1.6 * aside,
          y: spot.floor,
          height: tall * (1 + 0.07 * part + landing(part)),
        }
        prop.draw(context, at, part)
        drawWords(read)
      }
    }
  }

  /** The product comes out of a wrapped box. */
  function box(shot: Shot): DrawShot {
    if (!photo) return words(shot)
    const room = roomAt(shot.place)
    const drawRoom = scenery(shot, room)
    const ratio = ratioOf(photo)
    const tall = fitting(ratio, 0.82)
    const wide = Math.min(1.3 * tall * ratio, 0.95 * spot.w)
    const gift = makeGiftBox(roomAt(shot.place + 1), wide)
    const prop = makeProp({ photo, room, height: 1.04 * tall })
    const drawWords = write(shot.text, room.ink)
    const rim = spot.floor - gift.height
    return (part, read) => {
      drawRoom(0, part)
      const open = eased((part - 0.28) / 0.3)
      const risen = eased((part - 0.36) / 0.4)
      const shaken = open > 0 ? 0 : 0.006 * width * Math.sin(60 * part) * Math.min(1, 8 * part)
      gift.drawBack(context, spot.x + shaken, spot.floor)
      context.save()
      context.beginPath()
      context.rect(spot.x - wide / 2, 0, wide, rim + 1)
      context.clip()
      const foot = rim + tall * (1 - 0.72 * risen)
      if (open > 0) prop.draw(context, { x: spot.x, y: foot, height: tall }, part)
      context.restore()
      gift.drawFront(context, spot.x + shaken, spot.floor, open)
      drawWords(read)
    }
  }

  /** A close-up in which the frame crops the product. */
  function close(shot: Shot): DrawShot {
    if (!photo) return words(shot)
    const room = roomAt(shot.place)
    // With the words below it, the product stands on the floor, and the frame cuts it off at the
    // top.
    const isAbove = isBelow && shot.text !== ''
    const drawRoom = scenery(shot, room, undefined, isAbove ? spot.floor : 1.2 * height)
    const ratio = ratioOf(photo)
    const [from, to] = shot.place % 2 === 0 ? [0.1, -0.08] : [-0.1, 0.07]
    const top = isAbove
      ? height - spot.floor
      : isWide || !shot.text
        ? 0.1 * height
        : wordBox.y + wordBox.h + 0.02 * height
    const wide = isWide ? 0.62 * width : 1.22 * width
    // Keeps both earrings of a pair visible.
    const tall = Math.min(Math.max(wide / ratio, height - top), (1.3 * width) / ratio)
    const prop = makeProp({ photo, room, height: 1.05 * tall })
    const drawWords = write(shot.text, room.ink)
    return (part, read) => {
      drawRoom(0, part)
      const shown = tall * (1 + 0.05 * part + landing(part))
      const aside = (from + (to - from) * part) * (isWide ? 0.2 : 0.5) * width
      const x = stage.besideWords(shot.text, spot.x + aside, shown * ratio)
      prop.draw(
        context,
        {
          x,
          y: isAbove ? spot.floor : Math.max(top + shown, height) - 0.02 * height * part,
          height: shown,
        },
        part,
      )
      drawWords(read)
    }
  }

  /** The product three times, at different distances from the camera. */
  function row(shot: Shot): DrawShot {
    if (!photo) return words(shot)
    const room = roomAt(shot.place)
    const drawRoom = scenery(shot, room)
    const tall = fitting(ratioOf(photo), 0.72)
    const wide = tall * ratioOf(photo)
    const step = Math.max(0.62 * wide, 0.24 * spot.w)
    const blur = 0.006 * side
    const far = makeProp({ photo, room, height: 0.72 * tall, blur })
    const middle = makeProp({ photo, room, height: 1.06 * tall })
    const near = makeProp({ photo, room, height: 1.35 * tall, blur: 2.2 * blur })
    const drawWords = write(shot.text, room.ink)
    return (part, read) => {
      const way = (0.5 - part) * 0.12 * width
      drawRoom(0.25 * way, part)
      far.draw(context, {
        x: stage.besideWords(shot.text, spot.x - 1.25 * step + 0.5 * way, 0.7 * wide),
        y: spot.floor - 0.075 * side,
        height: 0.7 * tall,
      })
      middle.draw(
        context,
        { x: spot.x + way, y: spot.floor, height: tall * (1 + 0.04 * part) },
        part,
      )
      near.draw(context, {
        x: spot.x + 1.75 * step + 2 * way,
        y: spot.floor + 0.14 * side,
        height: 1.34 * tall,
      })
      drawWords(read)
    }
  }

  /** The product stays in place while the room changes with the beat. */
  function colours(shot: Shot): DrawShot {
    if (!photo) return words(shot)
    const tall = fitting(ratioOf(photo))
    const rooms = Array.from({ length: BEATS_IN_SHOT }, (_, beat) => {
      const room = roomAt(shot.place + beat)
      return {
        drawRoom: scenery(shot, room),
        prop: makeProp({ photo, room, height: 1.05 * tall }),
        drawWords: write(shot.text, room.ink),
      }
    })
    const length = shot.picture.end - shot.picture.start
    const beat = length > 2.9 ? 1 : 0.5
    return (part, read) => {
      const at = Math.min(BEATS_IN_SHOT - 1, Math.floor((part * length + 0.01) / beat))
      const now = rooms[at]
      if (!now) return
      const within = part * length - at * beat
      now.drawRoom(0, part)
      const bump = 0.02 * Math.exp(-9 * within)
      now.prop.draw(context, { x: spot.x, y: spot.floor, height: tall * (1.02 + bump) }, part)
      now.drawWords(read)
    }
  }

  /** The photo itself, from edge to edge. */
  function photoView(shot: Shot, nearest: number): DrawShot {
    if (!photo) return words(shot)
    const { picture } = photo
    const cover = Math.max(width / picture.width, height / picture.height)
    const drawWords = write(shot.text, stage.onPhoto.ink)
    const hand = shot.place % 2 === 0 ? 1 : -1
    const fills = fillsFrame(stage, photo)
    if (!fills && nearest === 1) {
      const drawPhoto = wholePhoto(stage, photo)
      return (part, read) => {
        drawPhoto(1 + 0.09 * part + landing(part))
        if (shot.text) drawShade(stage)
        drawWords(read)
      }
    }
    // The camera moves across a photo that is too wide for the frame.
    const way = fills ? { share: 0.3, most: 0.12 * width } : { share: 0.8, most: Infinity }
    const near = fills ? nearest : 1
    return (part, read) => {
      const scale = cover * (near + 0.09 * part + landing(part))
      const [w, h] = [picture.width * scale, picture.height * scale]
      const aside = hand * (part - 0.5) * Math.min(way.share * (w - width), way.most)
      context.drawImage(
        picture,
        (width - w) / 2 + aside,
        (height - h) * (isBelow ? 0.8 : 0.55),
        w,
        h,
      )
      if (shot.text) drawShade(stage)
      drawWords(read)
    }
  }

  /** Large words in a room. */
  function words(shot: Shot): DrawShot {
    const room = roomAt(shot.place)
    const drawRoom = scenery(shot, room, shot.place % 2 === 0 ? 'disc' : 'arch', 0.74 * height)
    const box: Box = { x: 0.1 * width, y: 0.12 * height, w: 0.8 * width, h: 0.7 * height }
    const placing = { size: 1.5 * stage.size, stands: stage.place ?? 'middle' }
    const drawWords = write(shot.text, room.ink, box, placing)
    return (part, read) => {
      drawRoom((part - 0.5) * 0.03 * width, part)
      drawWords(read)
    }
  }

  return {
    stand: standing(),
    arch: standing('arch'),
    box,
    close,
    row,
    colours,
    whole: (shot) => photoView(shot, 1),
    detail: (shot) => photoView(shot, 1.55),
    words,
  }
}

const eased = (part: number) => {
  const way = Math.min(1, Math.max(0, part))
  return way * way * (3 - 2 * way)
}

/** Makes the picture slightly larger right after a cut. */
const landing = (part: number) => 0.03 * Math.exp(-part / LANDING)

/** Darkens the photo behind white words, or lightens it behind dark ones. */
export function drawShade({ context, width: w, height: h, isWide, isBelow, onPhoto }: Stage) {
  const [from, to] = isBelow ? [h, 0.55 * h] : [0, 0.45 * h]
  const shade = context.createLinearGradient(
    0,
    isWide ? 0 : from,
    isWide ? 0.6 * w : 0,
    isWide ? 0 : to,
  )
  shade.addColorStop(0, `rgb(${onPhoto.shade} / .62)`)
  shade.addColorStop(0.5, `rgb(${onPhoto.shade} / .4)`)
  shade.addColorStop(1, `rgb(${onPhoto.shade} / 0)`)
  context.fillStyle = shade
  context.fillRect(0, 0, isWide ? 0.6 * w : w, h)
}
