import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { WindowSize } from '../runtime.ts'
import type { Bounds, WindowFrame } from './window-frame.ts'

/** The operator has let go of the window's edge. */
const RESIZE_REST_MS = 150

/** Corrects a window that became too small, which the browser cannot prevent, and keeps its size. */
export function keepWindowSize(frame: WindowFrame, size: WindowSize, file: string) {
  let rest: NodeJS.Timeout | undefined

  async function settle() {
    const bounds = await frame.read()
    if (bounds.windowState !== 'normal') return
    const wanted = atLeast(bounds, size)
    if (wanted) await frame.change(wanted)
    writeSize(file, { ...bounds, ...wanted })
  }

  return () => {
    clearTimeout(rest)
    rest = setTimeout(() => void settle().catch(() => {}), RESIZE_REST_MS)
  }
}

/** The size a window needs instead of its own, or null when it is large enough. */
function atLeast({ width = 0, height = 0 }: Bounds, { minWidth, minHeight }: WindowSize) {
  if (width >= minWidth && height >= minHeight) return null
  return { width: Math.max(width, minWidth), height: Math.max(height, minHeight) }
}

/** The size of the last time, else the first one. */
export function readWindowSize(file: string, size: WindowSize): WindowSize {
  try {
    const { width, height } = JSON.parse(readFileSync(file, 'utf8'))
    if (width >= size.minWidth && height >= size.minHeight) return { ...size, width, height }
  } catch {
    // The first start.
  }
  return size
}

function writeSize(file: string, { width, height }: Bounds) {
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, JSON.stringify({ width, height }))
}
