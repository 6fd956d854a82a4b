import { clamp } from '../../lib/clamp.ts'

/** At 1 the whole source fits the window. */
export const ZOOM_MIN = 0.5
export const ZOOM_MAX = 8
export const ZOOM_STEP = 1.5

export const zoomOf = (value: number) => clamp(value, ZOOM_MIN, ZOOM_MAX)
