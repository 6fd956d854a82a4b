import type { Room } from '../../src/media/made/rooms.ts'
import { contextOf } from './canvas-of.ts'
import { type LightKind, paintLight, REACH } from './light.ts'

type Context = OffscreenCanvasRenderingContext2D

/** The wall and the floor reach beyond the picture, so that the camera can move. */
const BEYOND = 1.08
/** Walls have no sharp details, so they are painted small, which is faster. */
const SOFT = 0.4

export type Backing = 'arch' | 'disc' | 'none'

interface Asked {
  room: Room
  /** The distance from the top to the line where the floor meets the wall. */
  horizon: number
  light: LightKind
  backing?: Backing
  /** The horizontal centre of the objects in the room. */
  middle?: number
}

/** Returns a function that prepares rooms for pictures of this size. */
export function openSceneries(context: Context, width: number, height: number) {
  // Large canvases are slow to create, so all rooms share these two.
  const set = new OffscreenCanvas(Math.ceil(BEYOND * width), Math.ceil(BEYOND * height))
  const pattern = new OffscreenCanvas(Math.ceil(REACH * width), Math.ceil(REACH * height))
  const setContext = contextOf(set, { alpha: false })
  const patternContext = contextOf(pattern)
  const beyond = { x: (set.width - width) / 2, y: (set.height - height) / 2 }
  const reach = { x: (pattern.width - width) / 2, y: (pattern.height - height) / 2 }
  let shown: object | undefined

  /**
   * Prepares a lit room. The returned function draws it for a camera that has moved `aside` pixels
   * to the side, at a `part` of the shot from 0 to 1. The light moves during the shot.
   */
  return (asked: Asked) => {
    const { room, light } = asked
    const wall = paintSet(asked, width, height)
    const lights = paintLight(room.isDark ? 'lamp' : light, width, height)
    return (aside: number, part: number) => {
      if (shown !== wall) {
        setContext.drawImage(wall, 0, 0, set.width, set.height)
        patternContext.clearRect(0, 0, pattern.width, pattern.height)
        patternContext.drawImage(lights, 0, 0, pattern.width, pattern.height)
        shown = wall
      }
      const way = part - 0.5
      // Drawing at whole pixels is many times faster, and nothing here is sharp enough to show the
      // steps.
      context.drawImage(set, Math.round(aside - beyond.x), Math.round(-beyond.y - way * beyond.y))
      context.drawImage(
        pattern,
        Math.round(1.3 * aside - reach.x + way * 0.8 * reach.x),
        Math.round(way * 0.2 * reach.y - reach.y),
      )
    }
  }
}

function paintSet(
  { room, horizon, backing = 'none', middle: asked }: Asked,
  wide: number,
  high: number,
) {
  const [width, height] = [wide * SOFT, high * SOFT]
  const middle = asked === undefined ? width / 2 : asked * SOFT
  const canvas = new OffscreenCanvas(Math.ceil(width * BEYOND), Math.ceil(height * BEYOND))
  const context = contextOf(canvas, { alpha: false })
  const [w, h] = [canvas.width, canvas.height]
  const floor = Math.min(0.96, (horizon / high) * 0.93 + 0.04)
  const wall = context.createLinearGradient(0, 0, 0, h)
  wall.addColorStop(0, room.wall)
  wall.addColorStop(Math.max(0.01, floor - 0.02), mixed(room.wall, room.light, 0.45))
  // The wall fades into the floor.
  wall.addColorStop(Math.min(0.98, floor + 0.03), room.floor)
  wall.addColorStop(1, mixed(room.floor, room.wall, 0.4))
  context.fillStyle = wall
  context.fillRect(0, 0, w, h)

  const [x, y] = [middle + (w - width) / 2, floor * h]
  const side = Math.min(width, height)
  if (backing !== 'none') drawBacking(context, backing, room, { x, y, side })
  const glow = context.createRadialGradient(x, y - 0.25 * side, 0, x, y - 0.25 * side, 0.95 * side)
  glow.addColorStop(0, withAlpha(room.light, room.isDark ? 0.85 : 0.75))
  glow.addColorStop(0.5, withAlpha(room.light, 0.28))
  glow.addColorStop(1, withAlpha(room.light, 0))
  context.fillStyle = glow
  context.fillRect(0, 0, w, h)

  const corners = context.createRadialGradient(
    w / 2,
    0.52 * h,
    0.45 * Math.max(w, h),
    w / 2,
    0.52 * h,
    0.82 * Math.max(w, h),
  )
  corners.addColorStop(0, 'rgb(30 12 4 / 0)')
  corners.addColorStop(1, `rgb(30 12 4 / ${room.isDark ? 0.5 : 0.2})`)
  context.fillStyle = corners
  context.fillRect(0, 0, w, h)
  return canvas
}

/** A painted shape on the wall, behind the product. */
function drawBacking(
  context: Context,
  backing: Exclude<Backing, 'none'>,
  room: Room,
  { x, y, side: wanted }: { x: number; y: number; side: number },
) {
  // The shape ends below the upper edge, because it would look like a door otherwise.
  const side = Math.min(wanted, y / 0.9)
  context.fillStyle = room.isDark
    ? mixed(room.wall, room.light, 0.5)
    : mixed(room.floor, '#ffffff', 0.3)
  context.beginPath()
  if (backing === 'disc') context.arc(x, y - 0.36 * side, 0.36 * side, 0, 7)
  else {
    const [r, top] = [0.33 * side, y - 0.5 * side]
    context.moveTo(x - r, y + 0.005 * side)
    context.lineTo(x - r, top)
    context.arc(x, top, r, Math.PI, 0)
    context.lineTo(x + r, y + 0.005 * side)
  }
  context.fill()
}

const channels = (colour: string) =>
  [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16))

/** `part` is the share of the second colour, from 0 to 1. */
export function mixed(one: string, other: string, part: number) {
  const ends = channels(other)
  const mix = channels(one).map((value, at) => Math.round(value + ((ends[at] ?? 0) - value) * part))
  return `#${mix.map((value) => value.toString(16).padStart(2, '0')).join('')}`
}

const withAlpha = (colour: string, alpha: number) => `rgb(${channels(colour).join(' ')} / ${alpha})`
