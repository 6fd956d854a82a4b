import type { About, Reader, PieceContent } from '../pieces.ts'
import { isUnknown, isWord, means, type Sense } from '../senses.ts'
import { endOf } from './clauses.ts'
import { opinionOf } from './opinion.ts'
import { isMissed } from './remarks.ts'

const talk: PieceContent[] = [{ is: 'talk' }]
const silent: PieceContent = { is: 'wish', wishes: { music: null } }

/**
 * Words that may come before "music": "no", "with some other calm and warm", "something cheerful
 * for the"
 */
const isBefore = (sense: Sense) =>
  means(sense, 'mood', 'refuse', 'bit', 'more', 'a', 'the', 'some', 'other', 'turn', 'with') ||
  isWord(sense, 'and', 'any', 'different', 'of', 'kind', 'for')

/** Words between the music and its mood: "should be something more" */
const isBetween = (sense: Sense) =>
  means(sense, 'is', 'must', 'into', 'turn', 'bit', 'more', 'a', 'the', 'filler', 'other') ||
  means(sense, 'courtesy', 'want', 'change', 'bad') ||
  isWord(sense, 'something', 'rather', 'different', 'or', 'down', 'put', 'but', ',', ':', 'instead')

/** "Leave all as it is, except the music" */
const isExcept = (sense: Sense) => isWord(sense, 'except', 'apart from', 'other than')

/**
 * Reads what music a film should have: "with calm music", "music, but something cheerful", "no
 * music".
 */
export const readMusic: Reader = (start, about) => {
  const { senses } = about
  // "It feels so silent" complains that there is no music.
  const isMissing = isWord(senses[start - 1], 'so', 'too')
  if (isWord(senses[start], 'silent')) return { to: start + 1, says: isMissing ? talk : [silent] }
  if (isWord(senses[start], 'and', 'any', 'of', 'for', 'kind')) return undefined
  const at = endOf(start, senses, (sense) => !isBefore(sense))
  const led = senses.slice(start, at)
  const mood = led.findIndex((sense) => means(sense, 'mood'))
  // In "something warm with piano music" and "slow, no music", the first word describes the film.
  if (mood >= 0 && led.slice(mood).some((sense) => means(sense, 'with', 'refuse'))) return undefined
  if (!means(senses[at], 'sound')) {
    // "With piano" names the music itself.
    const instrument = led.findIndex((sense) => means(sense, 'instrument'))
    if (instrument >= 0)
      return { to: start + instrument + 1, says: musicLike(start, start + instrument, about) }
    return undefined
  }
  const to = at + 1
  if (led.some((sense) => means(sense, 'refuse') && !isExcept(sense))) {
    // "I don't like the music" asks for other music, which is handled elsewhere, and "there is no
    // music" is a complaint.
    const isOther = led.some((sense) => means(sense, 'dislike'))
    if (isOther || isMissed(start, about)) return { to, says: talk }
    // "Without music and words"
    return means(senses[to], 'and') && means(senses[to + 1], 'text')
      ? { to: to + 2, says: [silent, { is: 'line', line: { do: 'clear' } }] }
      : { to, says: [silent] }
  }
  // "Take the music off"
  if (means(senses[to], 'out', 'goes')) return { to: to + 1, says: [silent] }
  const told = moodBehind(start, to, mood >= 0, about)
  if (told !== undefined) return { to: told + 1, says: musicLike(to, told, about) }
  const last = led.findLastIndex((sense) => means(sense, 'mood'))
  return { to, says: mood >= 0 ? musicLike(start, start + last, about) : talk }
}

/**
 * Returns the place of a mood that follows the music: "the music should be calmer", "music, but
 * something happy"
 */
function moodBehind(start: number, to: number, isTold: boolean, { senses }: About) {
  const isWith = means(senses[start], 'with') || means(senses[start - 1], 'with')
  // In "with music, and make it brighter", the mood is that of the film.
  const isOther = (sense: Sense) =>
    (isWith && means(sense, 'make')) || !(isBetween(sense) || means(sense, 'mood'))
  let end = endOf(to, senses, isOther)
  // "The music is too loud, something calmer"
  if (isUnknown(senses[end]) && means(senses[end - 1], 'turn', 'bit'))
    end = endOf(end + 1, senses, isOther)
  const between = senses.slice(to, end)
  // "Calm music, slow" says how fast the film is, and "music that is louder" names no mood.
  const isOfMusic = !isTold || between.some((sense) => means(sense, 'is', 'must', 'into'))
  const last = between.findLastIndex((sense) => means(sense, 'mood'))
  return last >= 0 && isOfMusic ? to + last : undefined
}

/** "Too slow" asks for something livelier. */
function musicLike(from: number, at: number, about: About): PieceContent[] {
  const mood = about.senses[at]?.means.mood ?? ''
  const opinion = opinionOf(from, at, about)
  if (opinion === 'fine') return talk
  const other = mood === 'calm' || mood === 'warm' ? 'bright' : 'calm'
  return [{ is: 'wish', wishes: { music: opinion === 'too much' ? other : mood } }]
}
