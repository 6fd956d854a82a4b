import { contextOf } from './canvas-of.ts'

type Context = OffscreenCanvasRenderingContext2D

/** The patterns of light that can fall on the wall. */
export const LIGHTS = ['window', 'leaves', 'blinds', 'lamp'] as const
export type LightKind = (typeof LIGHTS)[number]

/**
 * The patterns are soft, so they can be painted at a small scale. They reach beyond the picture, so
 * that they can move.
 */
const SCALE = 0.16
export const REACH = 1.25

/** Paints the pattern of light and shadow on the wall and the floor. */
export function paintLight(kind: LightKind, width: number, height: number) {
  const canvas = new OffscreenCanvas(
    Math.ceil(REACH * width * SCALE),
    Math.ceil(REACH * height * SCALE),
  )
  const context = contextOf(canvas)
  const side = Math.max(canvas.width, canvas.height)
  context.filter = `blur(${(0.008 * side).toFixed(1)}px)`
  PAINTERS[kind](context, canvas.width, canvas.height, side)
  return canvas
}

const SUN = 'rgb(255 247 224 / .34)'

const PAINTERS: Record<LightKind, (context: Context, w: number, h: number, side: number) => void> =
  {
    /** Two slanted windows with six panes each. */
    window(context, w, h, side) {
      context.fillStyle = SUN
      context.setTransform(1, -0.24, 0.42, 1, 0.02 * w, 0.42 * h)
      const pane = 0.2 * side
      for (const column of [0, 1, 2, 3]) {
        for (const row of [0, 1, 2]) {
          context.fillRect(column * 1.12 * pane, row * 0.78 * pane, pane, 0.68 * pane)
        }
      }
    },

    leaves(context, w, h, side) {
      const glow = context.createRadialGradient(
        0.35 * w,
        0.35 * h,
        0,
        0.35 * w,
        0.35 * h,
        0.8 * side,
      )
      glow.addColorStop(0, 'rgb(255 247 224 / .3)')
      glow.addColorStop(1, 'rgb(255 247 224 / 0)')
      context.fillStyle = glow
      context.fillRect(0, 0, w, h)
      context.fillStyle = 'rgb(58 30 14 / .2)'
      drawFrond(context, { x: 1.02 * w, y: 0.3 * h, length: 0.62 * side, angle: 2.75 })
      drawFrond(context, { x: 1.05 * w, y: 0.52 * h, length: 0.56 * side, angle: 3.2 })
      drawFrond(context, { x: -0.05 * w, y: 0.9 * h, length: 0.5 * side, angle: -0.75 })
    },

    blinds(context, w, h, side) {
      context.fillStyle = SUN
      context.setTransform(1, -0.36, 0, 1, 0, 0.3 * h)
      for (let row = 0; row < 13; row += 1) {
        context.fillRect(0.04 * w, row * 0.074 * side, 0.92 * w, 0.04 * side)
      }
    },

    /** Small, distant lights. */
    lamp(context, w, h, side) {
      for (let at = 0; at < 16; at += 1) {
        const [x, y] = [((at * 0.381) % 1) * w, (0.08 + ((at * 0.237) % 0.5)) * h]
        const radius = (0.012 + ((at * 0.31) % 1) * 0.03) * side
        context.fillStyle = `rgb(255 206 130 / ${(0.1 + ((at * 0.47) % 1) * 0.2).toFixed(2)})`
        context.beginPath()
        context.arc(x, y, radius, 0, 7)
        context.fill()
      }
    },
  }

interface Frond {
  x: number
  y: number
  length: number
  angle: number
}

/** A fern's leaf: a bent stem with pairs of small leaves that become shorter. */
function drawFrond(context: Context, { x, y, length, angle }: Frond) {
  const leaves = 15
  let [px, py, turn] = [x, y, angle]
  for (let at = 0; at < leaves; at += 1) {
    px += (Math.cos(turn) * length) / leaves
    py += (Math.sin(turn) * length) / leaves
    turn += 0.035
    const size = length * 0.3 * Math.sin(Math.PI * (0.14 + (0.84 * at) / leaves))
    for (const hand of [-1, 1]) {
      context.save()
      context.translate(px, py)
      context.rotate(turn + hand * 0.95)
      context.beginPath()
      context.ellipse(size / 2, 0, size / 2, size * 0.095, 0, 0, 7)
      context.fill()
      context.restore()
    }
  }
}
