import { expect, test } from 'vitest'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { drawAt, paintDocument } from '../../overlays/entry/painting.ts'
import { createAnimationClock } from './animation-clock.ts'
import { canvasSheet } from './live-canvas.ts'

const look = { k1: '#ff0000', k2: '#ffffff', words: { offer: '25% off', sentence: 'Mugs for all' } }
const place = { x: 0, y: 0, nw: 186, nh: 186, minFont: 15, s: 1 }
const layers: OverlayLayer[] = [
  { ...look, ...place, id: 'turning', item: 'stamp', start: 1, end: 4 },
  { ...look, ...place, id: 'held', item: 'diecut', start: 2, end: 8, still: 0.2 },
  { ...look, ...place, id: 'spoken', item: 'captions', start: 0, end: 6 },
]
const lines = [0, 1, 2].map((start) => ({
  id: `${start}`,
  start,
  end: start + 1,
  text: 'Tea time',
}))
const caps = { style: 'box' as const, k1: '#ffffff', k2: '#ffffff', fs: 30, y: 400, lines }

function paint() {
  const host = document.createElement('div')
  const root = host.attachShadow({ mode: 'open' })
  root.adoptedStyleSheets = [canvasSheet()]
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  root.append(canvas)
  document.body.append(host)
  return paintDocument(canvas, { layers, caps }, 8)
}

test('skipping idle animations never changes the picture, wherever the playhead jumps', () => {
  const [all, some] = [paint(), paint()]
  const moveSome = createAnimationClock(some)
  const progress = (animations: Animation[]) =>
    animations.map(({ effect }) => effect?.getComputedTiming().progress)
  for (const seconds of [0, 1, 1.3, 7.9, 2.1, 0.5, 4, 3.99, 8, 0]) {
    drawAt(all, seconds)
    moveSome(seconds)
    expect(progress(some), `at ${seconds} s`).toEqual(progress(all))
  }
})
