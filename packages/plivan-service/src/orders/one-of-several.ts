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

const ADDED_TO = new RegExp(String.raw`\badd\s+(“[^”]*”) to (the (?:${ORDINAL}) one)\b`, 'gi')

/** Names the one of several that is meant by its place, and first: "the second one no music". */
export function withPlaceFirst(text: string, jobs: readonly Job[]) {
  const shapes = jobs.flatMap(({ media, count, each = [] }) =>
    Array.from({ length: count }, (_, at) => each[at]?.shape ?? USUAL[media]),
  )
  return text
    .replace(BY_SHAPE, (said: string, look: string) => {
      const { shape } = readWishes(look, { seconds: SECONDS_MIN })
      const [at = -1, another] = shapes.flatMap((each, place) => (each === shape ? place : []))
      return another === undefined && PLACES[at] ? `the ${PLACES[at]} one` : said
    })
    .replace(ADDED_TO, '$2 saying $1')
    .replace(PLACE_LAST, '$2 $1')
}

/** The shape of what is made when nobody names any. */
const USUAL = { video: '9:16', image: '4:5' } as const
