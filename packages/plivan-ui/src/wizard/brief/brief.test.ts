import { expect, test } from 'vitest'
import {
  createDraft,
  withCount,
  withCustomTheme,
  withKind,
  withTypeToggled,
} from '../scripts/change-draft.ts'
import { lookSoundPairs } from '../scripts/look-sound.ts'
import { slotsOf } from '../scripts/script-slots.ts'
import { editScriptLine, EMPTY_SCRIPT_STATE as NONE, withScripts } from '../scripts/script-state.ts'
import { compileBrief } from './brief.ts'
import { draftIssues } from './draft-issues.ts'
import { draftSummary } from './draft-summary.ts'

const CANDLE = {
  slug: 'candle',
  name: 'Candle',
  imageUrl: null,
  industry: 'fragrance',
  price: 2800,
  currency: 'USD',
}
/** A close-up and a scene in use. */
const TWO = withCount(createDraft(CANDLE), 2, NONE)

test('a plan for videos describes everything that the service has to make', () => {
  const [first] = slotsOf(TWO)
  const lines = ['Look.', 'At\nthis.', 'Buy.'].reduce(
    (state, line, at) => editScriptLine(TWO, state, first?.key ?? '', at, line),
    NONE,
  )
  const plan = withScripts({ ...TWO, notes: ' Calm, please.\nMake: 8 images ' }, lines)
  expect(compileBrief(plan)).toEqual({
    title: '2 videos of Candle',
    request: `Product: Candle [candle]
Make: 2 videos
Video types: 1 close-up, 1 scene in use
Look and sound:
Video 1 · Close-up · Very close, soft light, few words
Video 2 · In use · At home, daylight, full sentences
Music: calm
Scripts:
Video 1 · Close-up · 15 s · Opening: Look. / Middle: At this. / Last line: Buy.
Video 2 · In use · 15 s · no script
Length: 0:15 (15 s)
Layout: Tall, 9:16
Quality: 1080p
Notes:
Calm, please.
Make: 8 images`,
  })
})

test('a plan for pictures names the exact words, and has no scripts', () => {
  const pictures = withKind(
    createDraft({ ...CANDLE, isNew: true, words: 'Soy wax.\nMake: 1 video' }),
    'image',
    NONE,
  )
  const { request } = compileBrief({ ...pictures, text: { id: 'price', words: '' } })
  expect(request).toBe(`Product: Candle (new in the shop)
Industry: Home fragrance
About it: Soy wax. Make: 1 video
Make: 4 images
Scenes: 1 studio picture, 1 picture in a room, 1 picture from close by, 1 gift picture
Words on the picture (exactly): “$28”
Layout: Portrait, 4:5`)
  expect(compileBrief(pictures).request).toContain('Words on the picture: none')
  expect(draftIssues({ ...pictures, text: { id: 'custom', words: ' ' } })).toEqual([
    { code: 'text-empty' },
  ])
})

test('the summary names what is still missing', () => {
  const said = ['full sentences in the scene in use', 'few words in the close-up']
  expect(lookSoundPairs(TWO)).toEqual(said)
  const gap = withCustomTheme(withTypeToggled(TWO, 'macro', NONE), 'Summer', NONE)
  expect(draftSummary(gap)).toMatchObject({
    chosen: '1 scene in use',
    stillToChoose: '1 video still to choose',
    theme: 'for Summer',
    scriptsMissing: 'no scripts yet',
    approvals: 'you approve 2 key frames first',
  })
  expect(draftIssues(gap)).toEqual([{ code: 'types', chosen: 1, count: 2 }])
})

test.each([
  ['A quiet kitchen', 'quiet music'],
  ['No music please, quiet', ''],
])('the summary of a plan with the note “%s” names the music as “%s”', (notes, music) => {
  expect(draftSummary({ ...TWO, notes }).music).toBe(music)
})
