import { ORDINAL } from '../reading/ordinals.ts'
import { MEDIA } from './job-marks.ts'
import type { Job } from './job.ts'
import { readWishes, SECONDS_MIN, SHAPE } from './read-wishes.ts'

const BY_SHAPE = new RegExp(
  String.raw`\bthe (${SHAPE.source}) (?:one|${MEDIA.source})\b(?! of\b)`,
  'giu',
)
const PLACES = ['first', 'second', 'third', 'fourth']

/** "No music on the second one" */
const PLACE_LAST = new RegExp(
  String.raw`(?<=^|[.,;!?] |\band )((?:(?!\bthe (?:${ORDINAL}) one\b)[^.,;!?])+) (?:on|in|from|for) (the (?:${ORDINAL}) one)(?=(?: please| pls)?\s*(?:$|[.,;!?]|and\b))`,
  'gi',
)

/** "Put “Hi” on one of them", "add “Hi” to the first one" */
const WRITTEN_ON = new RegExp(
  String.raw`\b(?:put|add|write)\s+(“[^”]*”) (?:on|to|in) (?:only |just )?(one of (?:them|those|these|the (?:${MEDIA.source}))|the (?:${ORDINAL}) one)\b`,
  'giu',
)

/** "The long one" of two is the first or the second. */
function withLengthsPlaced(text: string, jobs: readonly Job[]) {
  const [first = 0, second = 0, ...others] = jobs.flatMap(({ count, each = [] }) =>
    Array.from({ length: count }, (_, at) => each[at]?.seconds ?? 0),
  )
  return first === second || others.length > 0
    ? text
    : text.replace(/\bthe (long|short)(?:er)? one\b/gi, (_, length: string) =>
        first > second === (length.toLowerCase() === 'long') ? 'the first one' : 'the second one',
      )
}

/** "Only the second one, slower" leaves the others. */
const ONE_ALONE = new RegExp(
  String.raw`(?<=\b(?:only|just) the (?:${ORDINAL}) one), (?!(?:please|pls|thanks?)\b)`,
  'gi',
)

/** Names the one of several that is meant by its place, and first: "the second one no music". */
export function withPlaceFirst(text: string, jobs: readonly Job[]) {
  const shapes = jobs.flatMap(({ media, count, each = [] }) =>
    Array.from({ length: count }, (_, at) => each[at]?.shape ?? USUAL[media]),
  )
  return withLengthsPlaced(text, jobs)
    .replace(BY_SHAPE, (said: string, look: string) => {
      const { shape } = readWishes(look, { seconds: SECONDS_MIN })
      const [at = -1, another] = shapes.flatMap((each, place) => (each === shape ? place : []))
      return another === undefined && PLACES[at] ? `the ${PLACES[at]} one` : said
    })
    .replace(ONE_ALONE, ' ')
    .replace(WRITTEN_ON, '$2 saying $1')
    .replace(PLACE_LAST, '$2 $1')
}

/** The shape of what is made when nobody names any. */
const USUAL = { video: '9:16', image: '4:5' } as const
