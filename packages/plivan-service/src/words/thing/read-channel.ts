import type { Thing } from '../pieces.ts'
import { means, type Sense } from '../senses.ts'
import type { Step } from './reading.ts'

/** "A story video", "a reel ad" and "a video post" each mean a single result. */
export const readChannel: Step = ({ thing, beside }, sense, next) => {
  const both = [sense, next]
  const channel = both.find((each) => means(each, 'channel'))
  if (!channel || !both.every((each) => means(each, 'media', 'channel'))) return undefined
  thing.media = mediaOf(thing, sense)
  const shape = channel.means.channel as '9:16' | ''
  const isShaped = beside.some((said) => said.is === 'wish' && said.wishes.shape)
  if (shape && !isShaped) beside.push({ is: 'wish', wishes: { shape } })
  return 'on'
}

/** "A story picture" counts as a picture, and "a story ad" as a story. */
export function mediaOf({ media }: Thing, sense: Sense) {
  const own = sense.means.media as Thing['media']
  return own === 'video' || own === 'image' ? own : (media ?? own)
}
