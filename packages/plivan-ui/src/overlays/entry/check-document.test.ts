import { describe, expect, test } from 'vitest'
import { fromKit } from '../kit-scripts/from-kit.ts'
import { CATALOGUE } from './catalogue.ts'
import { checkDesign, checkDocument } from './check-document.ts'

const place = { x: 20, y: 40, nw: 186, nh: 186, minFont: 15, s: 1 }
const stamp = {
  id: 'a',
  item: 'stamp',
  start: 1,
  end: 4,
  k1: '#111111',
  k2: '#ffd44d',
  words: { offer: '25% off' },
  ...place,
}
const ring = { ...stamp, item: 'marker', x: 60, y: 200, w: 200, h: 240 }
const sale = { ...stamp, item: 'band.sale', words: { band: 'Sale' } }
const pic = { id: 'p', src: 'https://shop.test/a.png', name: 'Logo', from: 'logo' }
const pictureBox = { x: 0, y: 0, nw: 100, nh: 50, s: 1 }
const picture = { id: 'b', item: 'pic', start: 0, end: 9, ...pictureBox, pic }
const line = { id: 'l1', start: 0, end: 2, text: 'Hello' }
const caps = { style: 'box', k1: '#fff', k2: '#000', fs: 30, y: 400, lines: [line] }
const whole = { id: 'c0', in: 0, out: 10 }
const crop = { r: '4:5', x: 0, y: 95, w: 360, h: 450 }

test('the catalogue offers exactly the looks that can be drawn', () => {
  const looks = (entries: readonly { id: string; kind: string }[]) =>
    entries.map(({ id, kind }) => `${id} ${kind}`).toSorted()
  expect(looks(CATALOGUE)).toEqual(looks(fromKit('OVERLAY').items))
})

describe('a layer that is refused says why', () => {
  test.each([
    ['no object', 'stamp', 'Layer 1 is not an overlay.'],
    ['no look', { ...stamp, item: '' }, 'Layer 1 names no overlay.'],
    ['an unknown look', { ...stamp, item: 'x' }, 'Layer 1: "x" is not an overlay the kit knows.'],
    [
      'a bad id',
      { ...stamp, id: 'a b' },
      'Layer 1 (Stamp): the id must be 1 to 64 letters, digits, _ or -.',
    ],
    [
      'a start after the end of the video',
      { ...stamp, start: 10 },
      'Layer 1 (Stamp): it starts at 10 s, after the video ends at 10 s.',
    ],
    [
      'an end before the start',
      { ...stamp, start: 2.5, end: 1 / 3 },
      'Layer 1 (Stamp): it ends at 0.333 s, not after it starts at 2.5 s.',
    ],
    [
      'a colour of five digits',
      { ...stamp, k2: '#12345' },
      'Layer 1 (Stamp): the second colour must be a hex colour like #ff5a36.',
    ],
    [
      'a word slot that does not exist, even without a word',
      { ...stamp, words: { colour: null } },
      'Layer 1 (Stamp): "colour" is not a word slot the overlays use.',
    ],
    [
      'a long word, counted in characters that people see',
      { ...stamp, words: { offer: '🎁'.repeat(81) } },
      'Layer 1 (Stamp): the offer is 81 characters; a word takes at most 80.',
    ],
    [
      'a place far away',
      { ...stamp, x: -361 },
      'Layer 1 (Stamp): x must be between -360 and 720, not -361.',
    ],
    [
      'letters nobody can read',
      { ...stamp, minFont: 28, s: 0.4 },
      'Layer 1 (Stamp): the scale 0.4 is under the smallest readable size 0.5 (letters at least 42 px on the video).',
    ],
    [
      'small letters made smaller',
      { ...stamp, minFont: 7, s: 0.9 },
      'Layer 1 (Stamp): the scale 0.9 is under the smallest readable size 1 (its natural size: its letters are already under 42 px on the video).',
    ],
    [
      'a text wider than the canvas',
      { ...stamp, nw: 400, nh: 40, s: 1.1 },
      'Layer 1 (Stamp): the scale 1.1 is over the largest size 0.99.',
    ],
    [
      'a band that goes up',
      { ...sale, dir: 'up' },
      'Layer 1 (Sale band): the direction must be "left" or "right".',
    ],
    [
      'a flat box',
      { ...ring, h: 20 },
      'Layer 1 (Marker ring): the height must be between 50 and 1280, not 20.',
    ],
    [
      'a missing word',
      { ...stamp, words: {} },
      'Layer 1 (Stamp): it cannot be drawn without its offer. Type one, or remove the overlay.',
    ],
    [
      'a picture from an open address',
      { ...picture, pic: { ...pic, src: 'http://shop.test/a.png' } },
      "Layer 1 (Your picture): its picture's address must be an https link.",
    ],
    [
      'a tiny picture',
      { ...picture, s: 0.1 },
      'Layer 1 (Your picture): the scale 0.1 is under the smallest size 0.16 (48 px on the video).',
    ],
  ])('%s', (_, layer, problem) => {
    expect(checkDesign([layer], 10)).toEqual({ ok: false, problem })
  })
})

describe('a document that is refused says why', () => {
  const edited = (edits: object) => ({ layers: [], edits: { clips: [whole], ...edits } })
  test.each([
    [{ layers: [] }, 'Add an overlay, or cut, crop or caption the video, before saving.'],
    [{ layers: [stamp, { ...stamp }] }, 'Layer 2 (Stamp): the id "a" is used twice.'],
    [
      { layers: Array.from({ length: 21 }, () => stamp) },
      'A video takes at most 20 overlays; this design has 21.',
    ],
    [
      { layers: [{ ...stamp, tr: '3' }] },
      'Layer 1 (Stamp): the track must be a whole number between 0 and 19, not 3.',
    ],
    [edited({ clips: [] }), 'Keep at least one part of the video.'],
    [
      edited({ clips: [{ id: 'c', in: 9.95, out: 12 }] }),
      'Part 1: it is 0.05 s long; a part keeps at least 0.1 s.',
    ],
    [
      edited({ caps: { ...caps, style: 'loud' } }),
      'The captions: the style must be one of highlight, box, one, word, clean.',
    ],
    [
      edited({ caps: { ...caps, lines: [line, line] } }),
      'Caption line 2: the id "l1" is used twice.',
    ],
    [
      edited({ crop: { ...crop, y: 200 } }),
      'The crop: its window 360 x 450 at 0, 200 runs off the 360 x 640 canvas.',
    ],
  ])('%j', (document, problem) => {
    expect(checkDocument(document, 10)).toEqual({ ok: false, problem })
  })
})

test('an accepted document comes back in order, without unknown fields', () => {
  const layers = [
    { ...stamp, tr: 2, end: 99, k1: ' #FFF ', still: null, foreign: 1 },
    { ...picture, pic: { ...pic, from: 'web', name: '  My   logo ' } },
    { ...sale, id: 'a2', tr: 1, words: { band: 'Sale', offer: null } },
  ]
  expect(checkDocument({ layers }, 10)).toEqual({
    ok: true,
    layers: [
      { ...picture, pic: { ...pic, from: 'upload', name: 'My logo' } },
      { ...sale, id: 'a2', tr: 1 },
      { ...stamp, tr: 2, end: 10, k1: '#fff' },
    ],
    edits: null,
    duration: 10,
  })
})

test.each([
  ['the whole video', { clips: [whole], caps: { ...caps, lines: [] }, crop: null }, null],
  ['a little less', { clips: [{ ...whole, out: 9.999_99 }] }, 9.999_99],
  [
    'two parts',
    {
      clips: [
        { ...whole, in: 6 },
        { id: 'c1', in: 0, out: 2 },
      ],
    },
    6,
  ],
  ['captions', { clips: [whole], caps }, 10],
  ['a crop', { clips: [whole], crop }, 10],
])('edits: %s', (_, edits, duration) => {
  const layers = duration === null ? [stamp] : []
  const checked = checkDocument({ layers, edits }, 10)
  expect(checked).toMatchObject({
    edits: duration === null ? null : { caps: null, crop: null, ...edits },
    duration: duration ?? 10,
  })
})
