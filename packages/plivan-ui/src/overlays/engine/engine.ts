import { CH, CW, MIN_TEXT } from '../entry/canvas.ts'
import { PLACEMENTS, safeRect } from '../entry/placements.ts'
import { api } from '../looks/placement.ts'
import { plan } from './plan.ts'

/** The canvas and the functions that place pieces on it. */
export const ENGINE = { CW, CH, MIN_TEXT, PLACEMENTS, safeRect, plan, api }
