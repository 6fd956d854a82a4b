import type { About, Read } from '../pieces.ts'
import { isPause } from '../senses.ts'
import { readAnd, readLength, readLooks, readName, readRest } from './read-beside.ts'
import { readChannel } from './read-channel.ts'
import { readCount } from './read-count.ts'
import { readMedia } from './read-media.ts'
import { readArticle, readListed, readMore, readPlace } from './read-place.ts'
import type { Reading, Step } from './reading.ts'

/** Tried in this order for each word, until one step reads it */
const STEPS: readonly Step[] = [
  readLength,
  readChannel,
  readMedia,
  readName,
  readListed,
  readCount,
  readMore,
  readPlace,
  readArticle,
  readLooks,
  readAnd((start, about) => readThing(start, about)),
  readRest,
]

/**
 * Reads a thing together with the words before it: "two square 15-second mug videos". Numbers,
 * looks and names belong to the thing if no other words separate them.
 */
export function readThing(start: number, about: About): Read | undefined {
  const reading: Reading = { about, start, at: start, thing: { slugs: [] }, beside: [] }
  for (; reading.at < about.senses.length; reading.at += 1) {
    const step = stepAt(reading)
    if (step === 'none') return undefined
    if (step === 'end') break
    if (step !== 'on') return step
  }
  const { alone } = reading
  return alone && { to: alone.to, says: [{ is: 'thing', thing: alone.thing }] }
}

function stepAt(reading: Reading) {
  const [sense, next] = reading.about.senses.slice(reading.at, reading.at + 2)
  if (!sense || isPause(sense)) return 'end'
  for (const step of STEPS) {
    const read = step(reading, sense, next)
    if (read !== undefined) return read
  }
  return 'end'
}
