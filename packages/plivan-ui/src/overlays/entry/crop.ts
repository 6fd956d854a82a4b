import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { clamp } from '../../lib/clamp.ts'
import { type Box, CH, CW } from './canvas.ts'
import { CROP_RATIOS, DESIGN_CROP_MIN as CROP_MIN } from './design-limits.ts'

/** The whole canvas, the largest possible crop of a video. */
export const CANVAS: Box = { x: 0, y: 0, w: CW, h: CH }

type Ratio = LibraryTextCrop['r']

/** The width divided by the height. */
export const ASPECT: Record<Exclude<Ratio, 'free'>, number> = {
  '9:16': 9 / 16,
  '4:5': 4 / 5,
  '1:1': 1,
}

/**
 * The crop for a newly chosen shape: the largest one, centred in the frame. `free` keeps the
 * previous window.
 */
export function cropFor(
  r: Ratio,
  previous: LibraryTextCrop | null = null,
  frame: Box = CANVAS,
): LibraryTextCrop {
  if (r === 'free') return { ...frame, ...previous, r }
  const w = Math.min(frame.w, Math.floor(frame.h * ASPECT[r]))
  const h = Math.min(frame.h, Math.round(w / ASPECT[r]))
  return {
    r,
    x: frame.x + Math.round((frame.w - w) / 2),
    y: frame.y + Math.round((frame.h - h) / 2),
    w,
    h,
  }
}

/** The shapes whose largest crop of this frame meets the minimum size. */
export const cropRatiosIn = (frame: Box) =>
  CROP_RATIOS.filter((r) => {
    const { w, h } = cropFor(r, null, frame)
    return Math.min(w, h) >= CROP_MIN
  })

export type CropHandle = 'move' | 'n' | 's' | 'e' | 'w' | 'nw' | 'ne' | 'sw' | 'se'

/** Returns the crop after its inside or a handle was dragged. Only a `free` crop changes its shape. */
export function cropDragged(
  crop: LibraryTextCrop,
  handle: CropHandle,
  dx: number,
  dy: number,
  frame: Box = CANVAS,
): LibraryTextCrop {
  const across: Side = { start: crop.x, length: crop.w }
  const down: Side = { start: crop.y, length: crop.h }
  const room: Sides = [
    { start: frame.x, length: frame.w },
    { start: frame.y, length: frame.h },
  ]
  if (handle === 'move') {
    return withSides(crop, [movedInside(across, dx, room[0]), movedInside(down, dy, room[1])])
  }
  const pulls = [pullOf(handle, 'w', 'e'), pullOf(handle, 'n', 's')] as const
  const sides: Sides =
    crop.r === 'free'
      ? [pulled(across, pulls[0], dx, room[0]), pulled(down, pulls[1], dy, room[1])]
      : pulledInShape([across, down], pulls, [dx, dy], room, ASPECT[crop.r])
  return withSides(crop, sides)
}

/** The extent of a crop along one axis. */
interface Side {
  start: number
  length: number
}
type Sides = [across: Side, down: Side]

/** Whether a handle moves the start (-1) or the end (1) of a side, or neither (0). */
type Pull = -1 | 0 | 1

function pullOf(handle: CropHandle, towardsStart: string, towardsEnd: string): Pull {
  if (handle.includes(towardsStart)) return -1
  return handle.includes(towardsEnd) ? 1 : 0
}

const endOf = ({ start, length }: Side) => start + length

function pulled(side: Side, pull: Pull, by: number, room: Side): Side {
  if (pull === 0) return side
  const most = pull < 0 ? endOf(side) - room.start : endOf(room) - side.start
  const length = Math.round(clamp(side.length + pull * by, CROP_MIN, Math.max(CROP_MIN, most)))
  return resized(side, pull, length)
}

/**
 * Resizes a crop and keeps its shape. A corner follows the axis along which it was dragged further.
 */
function pulledInShape(
  [across, down]: Sides,
  [pullX, pullY]: readonly [Pull, Pull],
  [dx, dy]: readonly [number, number],
  room: Sides,
  ratio: number,
): Sides {
  const growth = { byWidth: pullX * dx, byHeight: pullY * dy * ratio }
  const isByWidth = pullX && (!pullY || Math.abs(growth.byWidth) >= Math.abs(growth.byHeight))
  const wanted = isByWidth ? across.length + growth.byWidth : down.length * ratio + growth.byHeight
  const least = Math.max(CROP_MIN, CROP_MIN * ratio)
  const inside = Math.min(roomFor(across, pullX, room[0]), roomFor(down, pullY, room[1]) * ratio)
  // Rounding up would show a black line at the edge of a still picture.
  const most = Math.floor(inside)
  const w = Math.round(clamp(wanted, least, Math.max(least, most)))
  return [
    movedInside(resized(across, pullX, w), 0, room[0]),
    movedInside(resized(down, pullY, Math.round(w / ratio)), 0, room[1]),
  ]
}

/** The maximum length of a side within the frame. */
function roomFor(side: Side, pull: Pull, room: Side) {
  const before = endOf(side) - room.start
  const after = endOf(room) - side.start
  if (pull !== 0) return pull < 0 ? before : after
  return 2 * Math.min(before, after) - side.length
}

/** Keeps the opposite end in place, or the middle if neither end is dragged. */
function resized(side: Side, pull: Pull, length: number): Side {
  if (pull < 0) return { start: endOf(side) - length, length }
  if (pull > 0) return { start: side.start, length }
  return { start: Math.round(side.start + (side.length - length) / 2), length }
}

const movedInside = ({ start, length }: Side, by: number, room: Side): Side => ({
  start: clamp(Math.round(start + by), room.start, Math.max(room.start, endOf(room) - length)),
  length,
})

const withSides = (crop: LibraryTextCrop, [across, down]: Sides): LibraryTextCrop => ({
  ...crop,
  x: across.start,
  y: down.start,
  w: across.length,
  h: down.length,
})

/** Whether a crop shows the whole frame. */
export const showsWholeFrame = (crop: LibraryTextCrop | null, frame: Box) =>
  !crop || (['x', 'y', 'w', 'h'] as const).every((side) => crop[side] === frame[side])
