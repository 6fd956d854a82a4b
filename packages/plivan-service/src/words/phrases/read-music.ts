import type { Reader } from '../pieces.ts'
import { isPause, means, type Sense, isWord } from '../senses.ts'
import { isMissed } from './remarks.ts'

/** Words between the music and how it shall be: "the music should be something more" */
const isBetween = (sense?: Sense) =>
  means(
    sense,
    'is',
    'must',
    'into',
    'bit',
    'more',
    'a',
    'the',
    'filler',
    'other',
    'courtesy',
    'make',
    'want',
    'change',
  ) || /^(?:something|rather|different|or|down|put|but|,|:|instead)$/.test(sense?.plain ?? '')
const isLoud = /^(?:louder|loud)$/

/** "Leave all as it is, except the music" */
const isExcept = (sense?: Sense) => /^(?:except|apart from|other than)/.test(sense?.plain ?? '')

/** "Too slow" asks for something livelier. */
const afterComplaint = (mood: string) => (mood === 'calm' || mood === 'warm' ? 'bright' : 'calm')

/** Reads what music a film shall have: "with calm music", "music, but something cheerful", "no music". */
export const readMusic: Reader = (start, about) => {
  const { senses } = about
  let at = start
  let mood: string | undefined
  let isRefused = false
  let isOnly = false
  for (; at < senses.length; at += 1) {
    const sense = senses[at]
    if (means(sense, 'sound')) break
    // "Slow, no music"
    if (means(sense, 'refuse') && mood !== undefined) return undefined
    if ((means(sense, 'refuse') && !isExcept(sense)) || sense?.plain === 'silent') isRefused = true
    if (means(sense, 'mood')) mood = sense?.means.mood
    // "With piano" names the music itself.
    if (means(sense, 'instrument') && !means(senses[at + 1], 'sound')) {
      isOnly = true
      break
    }
    // "Mute it"
    const isMuted = sense?.plain === 'mute' && !means(senses[at + 1], 'sound', 'the')
    if (sense?.plain === 'silent' || isMuted)
      return { to: at + 1, says: [{ is: 'wish', wishes: { music: null } }] }
    const leads =
      means(sense, 'mood', 'refuse', 'bit', 'more', 'a', 'the', 'some', 'other', 'turn') ||
      // "Something warm with piano music" is warm itself.
      (means(sense, 'with') && mood === undefined) ||
      (at > start &&
        ((means(sense, 'and') && means(senses[at + 1], 'mood')) ||
          isWord(sense, 'any', 'different', 'of', 'kind')))
    if (!sense || isPause(sense) || !leads) return undefined
  }
  if (at >= senses.length) return undefined
  // "I don't like the music" wants another one, for which others listen.
  if (senses.slice(start, at).some(({ plain }) => plain.endsWith(' like')))
    return { to: at + 1, says: [{ is: 'talk' }] }
  if (isRefused && isMissed(start, about)) return { to: at + 1, says: [{ is: 'talk' }] }
  if (isRefused) {
    // "Without music and words"
    const isBoth = means(senses[at + 1], 'and') && means(senses[at + 2], 'text')
    const silent = { is: 'wish' as const, wishes: { music: null } }
    return isBoth
      ? { to: at + 3, says: [silent, { is: 'line', line: { do: 'clear' } }] }
      : { to: at + 1, says: [silent] }
  }
  let to = at + 1
  let isToo = false
  // "Calm music, slow" says how fast the film is, and "the calm music should be livelier" is about the music.
  let isOfMusic = mood === undefined
  // "Take the music off"
  if (means(senses[to], 'out') || senses[to]?.plain === 'out of')
    return { to: to + 1, says: [{ is: 'wish', wishes: { music: null } }] }
  const isWith = means(senses[start], 'with') || means(senses[start - 1], 'with')
  for (let next = to; !isOnly && next < senses.length && next < to + 8; next += 1) {
    const sense = senses[next]
    if (isLoud.test(sense?.plain ?? '')) return undefined
    isOfMusic ||= means(sense, 'is', 'must', 'into')
    // "With music, and make it brighter" goes on to speak of the film.
    if (isWith && means(sense, 'make')) break
    if (means(sense, 'mood') && !isOfMusic) break
    if (means(sense, 'mood') && !means(senses[next + 1], 'media', 'whole')) {
      mood = isToo ? afterComplaint(sense?.means.mood ?? '') : sense?.means.mood
      to = next + 1
      break
    }
    if (
      sense?.plain === 'too' ||
      (means(sense, 'turn') && sense?.plain !== 'to') ||
      (means(sense, 'bit') && means(senses[next - 1], 'is'))
    )
      isToo = true
    else if (!isBetween(sense)) break
  }
  return { to, says: [mood ? { is: 'wish', wishes: { music: mood } } : { is: 'talk' }] }
}
