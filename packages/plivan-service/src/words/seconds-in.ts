import { readSeconds } from './phrases/read-seconds.ts'
import { sensesIn } from './senses.ts'

/** Returns the video length that a text asks for, whether or not it can be made. */
export function secondsIn(text: string) {
  const senses = sensesIn(text, [])
  for (let at = 0; at < senses.length;) {
    const read = readSeconds(at, { senses })
    const [said] = read?.says ?? []
    if (said?.is === 'wish' && said.wishes.seconds) return said.wishes.seconds
    at = read?.to ?? at + 1
  }
  return undefined
}
