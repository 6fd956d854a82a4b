import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase } from '@plivan/contract/reading/sentence.ts'
import { OFFERS } from './lexicon/offers.ts'
import { THINGS } from './lexicon/things.ts'

/* For whoever only looks for some words of the lexicon, and reads no sentence. */

const { video, image } = THINGS.media
const finds = (...lines: string[]) => anyPhrase(lines.flatMap((words) => words.split(', ')))

export const MEDIA = finds(video, image)
/** Each of them alone. */
export const MEDIA_NAMED = { video: finds(video), image: finds(image) }

/** A Christmas tree is a thing. */
export const OCCASION = new RegExp(
  `${finds(...Object.values(OFFERS.occasion)).source}(?! tree)`,
  'u',
)

/** The occasion that a text names, as an ad writes it. */
export function occasionIn(text: string) {
  const [named] = OCCASION.exec(plainWords(text)) ?? []
  return Object.entries(OFFERS.occasion).find(([, words]) =>
    words.split(', ').includes(named ?? ''),
  )?.[0]
}

export const isOccasion = (words: string) => OCCASION.exec(words)?.[0] === words
