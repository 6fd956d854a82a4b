import { means, type Sense, isWord } from '../senses.ts'

/** Where a day ends that begins here: "Sunday", "May 5", "the 24th", "5th of May" */
export function endOfDay(at: number, senses: readonly Sense[]): number | undefined {
  const [first, second, third, fourth] = senses.slice(at, at + 4)
  // "From 3. to 5. May"
  const dot = second?.plain === '.' ? 1 : 0
  const isRange =
    means(senses[at + 1 + dot], 'into', 'until') || /^[-–]$/.test(senses[at + 1 + dot]?.plain ?? '')
  if (first?.is === 'number' && isRange && senses[at + 2 + dot]?.is === 'number')
    return endOfDay(at + 2 + dot, senses)
  if (means(first, 'soon', 'weekday', 'festival')) return at + 1
  // "For May 3 short videos" are three.
  const isCounted = senses
    .slice(at + 2, at + 5)
    .some((sense) => means(sense, 'media') && sense.plain.endsWith('s'))
  if (means(first, 'month') && (second?.is !== 'number' || isCounted)) return at + 1
  if (means(first, 'month')) {
    const end = at + (means(third, 'nthDay') ? 3 : 2)
    return /^[-–]$/.test(senses[end]?.plain ?? '') && senses[end + 1]?.is === 'number'
      ? end + 2
      : end
  }
  // "The end of March"
  if (isWord(first, 'the', 'end')) return endOfDay(second?.plain === 'of' ? at + 2 : at + 1, senses)
  // "4th of July"
  if (means(first, 'nth') && first?.is === 'number') {
    if (means(second, 'month')) return at + 2
    if (second?.plain === 'of' && means(third, 'month')) return at + 3
    // "The 2nd is too fast" speaks of a video.
    const last = senses[at - 1]?.plain === 'the' ? senses[at - 2] : senses[at - 1]
    return means(last, 'until', 'ends', 'into') || isWord(last, 'by', 'on', 'before', 'from')
      ? at + 1
      : undefined
  }
  if (first?.is !== 'number') return undefined
  // "By 24.12."
  if (isWord(senses[at - 1], 'by', 'on', 'before') && /^\d{1,2}\.\d{1,2}$/.test(first.plain))
    return at + 1
  if (means(second, 'nthDay')) {
    if (means(third, 'month')) return at + 3
    return third?.plain === 'of' && means(fourth, 'month') ? at + 4 : at + 2
  }
  // "2 August sale videos" are two.
  if (means(second, 'month') && isCounted) return undefined
  if (second?.plain === '.' && means(third, 'month')) return at + 3
  if (second?.plain === '/' && third?.is === 'number') return at + 3
  return means(second, 'month') ? at + 2 : undefined
}
