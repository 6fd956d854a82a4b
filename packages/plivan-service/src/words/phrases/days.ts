import { isWord, means, type Sense } from '../senses.ts'
import { firstFormAt, type Form } from './forms.ts'

/** Words between two days */
const TO = ['into', 'until', '=and', '=&', '=-', '=–'] as const
/** All ways to name a day. The first match counts. */
const DAYS: readonly Form[] = [
  [['soon', 'weekday', 'festival']],
  // "May 5", "May 5th", "May 5–7", "May 5 and 6"
  ['month', 'number', 'nthDay?', TO, 'number'],
  ['month', 'number', 'nthDay?'],
  ['month'],
  // "3. to 5. May"
  ['number', '=.?', TO, 'number', ['nthDay', '=.', ''], 'month'],
  // "5 May", "5th of May", "5. May", "the first of July"
  [['number', 'nth'], ['nthDay', '=.', ''], '=of?', 'month'],
  ['number', 'nthDay'],
  ['number', '=/', 'number'],
]

/**
 * Returns the end of the day that begins at an index: "Sunday", "May 5", "the 24th", "the end of
 * March"
 */
export function endOfDay(at: number, senses: readonly Sense[]): number | undefined {
  let start = at
  while (isWord(senses[start], 'the', 'end') || (start > at && isWord(senses[start], 'of')))
    start += 1
  const [first, second] = senses.slice(start, start + 2)
  const words = firstFormAt(DAYS, start, senses)
  const isCounted = senses
    .slice(start + 2, start + 5)
    .some((sense) => means(sense, 'media') && sense.plain.endsWith('s'))
  // "For May 3 short videos" means three videos, and "2 August sale videos" means two.
  if (isCounted && means(first, 'month')) return start + 1
  if (isCounted && means(second, 'month')) return undefined
  if (words) return start + words.length
  // "Until the 2nd" and "by 24.12.", whereas "the 2nd is too fast" is about a video
  const last = senses[start - (isWord(senses[start - 1], 'the') ? 2 : 1)]
  const isDate = means(first, 'nth') || /^\d{1,2}\.\d{1,2}$/.test(first?.plain ?? '')
  const isLed = means(last, 'until', 'ends', 'into') || isWord(last, 'by', 'on', 'before', 'from')
  return first?.is === 'number' && isDate && isLed ? start + 1 : undefined
}
