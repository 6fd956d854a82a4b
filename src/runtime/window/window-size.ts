import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { WindowSize } from '../runtime.ts'
import type { Bounds, Room, WindowFrame } from './window-frame.ts'

/** After this long without a resize, the operator has let go of the window's edge. */
const RESIZE_REST_MS = 150

/** Browsers open a window this far inside its screen. */
const EDGE = 10

/**
 * Corrects a window that is too small or opens too large, which browsers allow, and stores its
 * size.
 */
export function keepWindowSize(frame: WindowFrame, size: WindowSize, file: string) {
  let rest: NodeJS.Timeout | undefined

  async function settle(isNew: boolean) {
    const [bounds, room] = await Promise.all([frame.read(), frame.readRoom()])
    if (bounds.windowState !== 'normal') return
    const wanted = corrected(bounds, size, room, isNew)
    if (wanted) await frame.change(wanted)
    if (wanted || !isNew) writeSize(file, { ...bounds, ...wanted })
  }

  return {
    opened: () => void settle(true).catch(() => {}),
    resized() {
      clearTimeout(rest)
      rest = setTimeout(() => void settle(false).catch(() => {}), RESIZE_REST_MS)
    },
  }
}

/** The corrected size of a window, or null when it needs no correction. */
export function corrected(
  { width = 0, height = 0 }: Bounds,
  { minWidth, minHeight }: WindowSize,
  room: Room,
  isNew: boolean,
) {
  const wanted = {
    width: fit(width, minWidth, room.width, isNew),
    height: fit(height, minHeight, room.height, isNew),
  }
  return wanted.width === width && wanted.height === height ? null : wanted
}

function fit(length: number, least: number, room: number, isNew: boolean) {
  const most = room - 2 * EDGE
  // Only new windows are made smaller: an open one may span two screens.
  if (isNew && length > room) return most
  return Math.max(length, Math.min(least, most))
}

/** The size from the last run, or the given one on the first start. */
export function readWindowSize(file: string, size: WindowSize): WindowSize {
  try {
    const { width, height } = JSON.parse(readFileSync(file, 'utf8'))
    if (width > 0 && height > 0) return { ...size, width, height }
  } catch {
    // The first start.
  }
  return size
}

function writeSize(file: string, { width, height }: Bounds) {
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, JSON.stringify({ width, height }))
}
