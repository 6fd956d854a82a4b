import type { Box } from '../../entry/canvas.ts'
import { wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { anim, off, st } from '../motion.ts'
import type { Placement } from '../placement.ts'
import { type Style, wrapper } from '../style.ts'
import { fullCap } from '../texts.ts'

type Point = [x: number, y: number]

const path = (...points: Point[]) =>
  `M${points.map((point) => point.map((value) => value.toFixed(1)).join(' ')).join('L')}`

const TURN = 52
const POINTS = 57

/** A ring that looks hand-drawn: its end runs slightly past its start without meeting it. */
function loopPath({ x, y, w, h }: Box) {
  const around = Array.from({ length: POINTS }, (_, i): Point => {
    const angle = -0.62 * Math.PI + (i / TURN) * 2 * Math.PI
    const wobble = 1 + 0.06 * Math.sin(0.7 * i)
    return [
      x + w / 2 + (w / 2 + 6) * wobble * Math.cos(angle),
      y + h / 2 + (h / 2 + 6) * wobble * Math.sin(angle),
    ]
  })
  return path(...around)
}

/** An arrow from the text to the ring, curved to the right. */
function arrowPath(txt: Box, loop: Box) {
  const above = txt.y < loop.y
  const from: Point = [txt.x + txt.w / 2, above ? txt.y + txt.h + 4 : txt.y - 4]
  const to: Point = [
    Math.min(Math.max(from[0], loop.x), loop.x + loop.w),
    above ? loop.y - 16 : loop.y + loop.h + 16,
  ]
  const bend: Point = [(from[0] + to[0]) / 2 + 16, (from[1] + to[1]) / 2]
  const way = Math.atan2(to[1] - bend[1], to[0] - bend[0])
  const head = (side: number): Point => [
    to[0] - 14 * Math.cos(way + side),
    to[1] - 14 * Math.sin(way + side),
  ]
  const curve = `M${from.join(' ')}Q${bend.join(' ')} ${to.join(' ')}`
  return `${curve}${path(head(0.5), to, head(-0.5))}`
}

/** A stroke that is drawn from start to end, on top of a wider one that makes it stand out. */
const stroke = (d: string, length: number, t: number, seconds: number, gone: string) => {
  const style = `--len:${length};${st(anim('draw', t, seconds, 'cubic-bezier(.5,0,.3,1)'), gone)}`
  return html`<path class="under" d="${d}" style="${style}" /><path d="${d}" style="${style}" />`
}

/** Three short strokes next to the face in the first beat. Null without a face. */
function cheers({ face, beats, D }: Placement) {
  const box = face(0)
  if (!box) return null
  const x = Math.min(330, box.x + box.w + 4)
  const y = box.y + 0.2 * box.h
  const gone = off(beats[1]?.t0 ?? null, D)
  const strokes: [Point, Point][] = [
    [
      [x, y],
      [x + 14, y - 20],
    ],
    [
      [x + 6, y + 14],
      [x + 28, y + 4],
    ],
    [
      [x + 6, y + 30],
      [x + 26, y + 34],
    ],
  ]
  return strokes.map((points) => stroke(path(...points), 80, 0.6, 0.35, gone))
}

export const marker: Style = {
  id: 'marker',
  slots: {
    loop: { w: 210, h: 210, kind: 'around', pad: 8 },
    txt: { w: 168, h: 40, kind: 'near', minFont: 24, order: 1 },
  },
  build(w, p) {
    const text = `${fullCap(w)}!!`
    const written = fitted(168, 40, text, text, { height: 80 })
    const rings = p.beats.map(({ i, t0, t1, last }) => {
      const loop = p.pos('loop', i)
      const txt = p.pos('txt', i)
      if (!loop) return null
      const t = t0 + wait(p, 0.25)
      const gone = last ? '' : off(t1, p.D)
      const length = Math.round((loop.w + loop.h) * 2.2)
      const write = st(anim('write', t + 0.9, 0.55, 'linear'), gone)
      return {
        strokes: html` ${stroke(loopPath(loop), length, t, 0.7, gone)}
        ${txt && stroke(arrowPath(txt, loop), 220, t + 0.6, 0.45, gone)}`,
        text:
          txt &&
          html`<div
            class="text"
            style="left:${txt.x}px;width:${txt.w}px;height:${txt.y + txt.h}px;${write}"
          >
            ${written}
          </div>`,
      }
    })
    return wrapper('marker', [
      html`<svg width="360" height="640" viewBox="0 0 360 640">
        ${cheers(p)}${rings.map((ring) => ring?.strokes)}
      </svg>`,
      rings.map((ring) => ring?.text),
      p.measuring && p.place('txt', () => html`<div class="text">${written}</div>`, { k: 'cut' }),
    ])
  },
}
