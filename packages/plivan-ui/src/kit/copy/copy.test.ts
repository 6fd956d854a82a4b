import { expect, test } from 'vitest'
import { type BrandGap, gapList } from './brand-note-copy.ts'
import { TICKET_COPY } from './ticket-copy.ts'

const { point } = TICKET_COPY.jobs.outcomes
const none = { total: 0, approved: 0, waiting: 0, failed: 0, skipped: 0 }

test.each<[BrandGap[], string]>([
  [[], ''],
  [['about'], 'description'],
  [['about', 'logo'], 'description or logo'],
  [['tagline', 'category', 'logo'], 'tagline, category or logo'],
])('the missing brand fields %j are listed as "%s"', (gaps, text) => {
  expect(gapList(gaps)).toBe(text)
})

test.each([
  [point('made', 'video', 1), '1 video ad was made.'],
  [point('made', 'image', 3, null, false), '3 images were made.'],
  [point('made', 'other', 2), '2 jobs finished.'],
  [
    point('stopped', 'video', 2, 'out of credits'),
    '2 video ads were stopped before they finished: out of credits',
  ],
  [point('missing', 'image', 1), '1 image ad was not delivered.'],
  [point('missing', 'other', 1), '1 job delivered nothing.'],
])('%s', (sentence, text) => {
  expect(sentence).toBe(text)
})

test.each([
  [
    { ...none, kind: 'video', total: 4, approved: 1, waiting: 2, failed: 1 },
    '4 videos ready · 1 approved · 2 waiting · 1 could not be made',
  ],
  [{ ...none, kind: 'mixed', total: 3, videos: 1 }, '1 video and 2 images ready'],
  [{ ...none, kind: 'keyFrames', total: 1 }, 'Key frames of 1 video ready'],
  [{ ...none, kind: 'songs', skipped: 2 }, '0 items ready · 2 skipped'],
])('the counts %j are put into words', (counts, text) => {
  expect(TICKET_COPY.summary(counts)).toBe(text)
})
