import { clamp } from '../../../lib/clamp.ts'
import { BAND } from '../../engine/tables.ts'
import type { OverlayLayer, PieceLayer } from '../../entry/layer.ts'

/**
 * The length of one loop in seconds. If a small change is enough, it is adjusted so that the last
 * loop ends with the video.
 */
export function bandPeriod(speed: number | undefined, duration: number) {
  const asked = speed && speed > 0 ? speed : BAND.SPEED_DEFAULT
  const period = BAND.SLOWEST / clamp(asked, BAND.SPEED_MIN, BAND.SPEED_MAX)
  if (!(duration > 0)) return period
  const fitted = duration / Math.max(1, Math.round(duration / period))
  return Math.abs(fitted - period) <= period / 3 ? fitted : period
}

/** The CSS variables of a band. */
export function bandVars(layer: OverlayLayer, slot: string, duration: number) {
  const { speed, dir, dim }: Partial<PieceLayer> = layer
  const [way, back] = dir === 'right' ? ['ov-bndR', 'ov-bndL'] : ['ov-bndL', 'ov-bndR']
  const darkening =
    dim === undefined ? (BAND.DIM[slot] ?? 0) : clamp(Number(dim) || 0, 0, BAND.DIM_MAX)
  const period = bandPeriod(speed, duration).toFixed(3)
  return `--bd:${period}s;--bk:${way};--bk2:${back};--bdim:${darkening.toFixed(3)};`
}
