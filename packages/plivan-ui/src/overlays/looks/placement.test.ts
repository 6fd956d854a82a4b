import { expect, test } from 'vitest'
import type { PlacedRect, Plan } from '../engine/plan-record.ts'
import { safeRect } from '../entry/placements.ts'
import { html } from './html.ts'
import { api } from './placement.ts'

const at = (x: number, more: Partial<PlacedRect> = {}) => ({
  x,
  y: 200,
  w: 80,
  h: 40,
  s: 1,
  ...more,
})

const planOf = (rects: (PlacedRect | null)[], more: Partial<Plan> = {}): Plan => ({
  beats: rects.map((_, i) => ({ i, t0: 2 * i, t1: 2 * i + 2, cut: false, last: i === 2 })),
  D: 6,
  end: 4,
  safe: safeRect('ig_reels'),
  infos: rects.map(() => ({ product: null, faces: null })),
  slots: { piece: rects },
  measuring: false,
  defs: {},
  ...more,
})

const drawn = (plan: Plan) => html`${api(plan).place('piece', (t0) => html`${t0.toFixed(2)}`)}`.text

test.each([
  ['drifts', [at(40), at(48), at(52)], [0, 2]],
  ['is missing for a while', [at(40), null, at(40)], [0, 2]],
  ['becomes smaller', [at(40), at(40, { lite: true }), at(40, { lite: true })], [0, 1]],
  ['stays', [at(40), at(40), at(40)], [0]],
])('a piece that %s is drawn once for each place', (_, rects, starts) => {
  expect(
    api(planOf(rects))
      .runs('piece')
      .map(({ i0 }) => i0),
  ).toEqual(starts)
})

test('a piece covers the box it was given, at its scale', () => {
  const html = drawn(planOf([at(100, { s: 0.5 }), null, null]))
  expect(html).toContain('left:60.0px;top:180.0px;width:160.0px;--s:0.5')
})

test('a piece appears a little after its beat and leaves with it', () => {
  const plan = planOf([at(40), null, at(40)])
  expect(drawn(plan)).toMatch(
    /0\.350s both, ov-off 0\.001s linear 2\.000s forwards">0\.35<.*>4\.06</,
  )
})

test('a piece placed by hand appears at once', () => {
  expect(drawn(planOf([at(40)], { manual: true }))).toContain('>0.00<')
})

test('a piece that is measured takes its own width', () => {
  expect(drawn(planOf([at(40)], { measuring: true }))).not.toContain('width')
})
