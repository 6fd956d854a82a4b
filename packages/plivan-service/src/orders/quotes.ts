import { type Knowledge, openSentence, type Sentence } from '@plivan/contract/reading/sentence.ts'
import { withoutLookalikes } from './lookalikes.ts'
import { eachWithout } from './without.ts'

/** What stands in quotation marks. An apostrophe is none. */
const QUOTED =
  /[“„«"]([^“”„«»"]{1,200})[”“»"]|(?:^|[\s(:])['‘]([^\n]{1,200}?)['’](?=$|[\s.,;:!?)])/gu

const quotesIn = (text: string) =>
  [...text.matchAll(QUOTED)].map(([, one, other]) => (one ?? other ?? '').trim()).filter(Boolean)

/** What a request says itself. Words in quotation marks stand on the picture, and speak for themselves. */
export const withoutQuotes = (text: string) => text.replace(QUOTED, ' “”')

/** A request with its quotes beside it. In the sentence, each is “0”, “1” and so on. */
export interface Request extends Sentence {
  quotes: string[]
}

interface Known extends Knowledge {
  /** Writes what stands outside the quotes so that it is read as it was meant. */
  write?: (words: string) => string
}

export function openRequest(text: string, { write, ...known }: Known = {}): Request {
  const quotes = quotesIn(text)
  let place = 0
  const own = eachWithout(withoutLookalikes(withoutQuotes(text)))
  const numbered = (write ? write(own) : own)
    // Each line of a list stands for itself, but for a name below a letter.
    .replaceAll(/^\s*(?:\d+[.)]|[-*•]) /gm, '')
    .replaceAll(/[ .;,]*\n\s*(?!\p{L}*\s*$)/gu, '. ')
    .replaceAll('“”', () => `“${place++}”`)
  const kinds = [/“\d+”/g, ...(known.kinds ?? [])]
  return { ...openSentence(numbered, { ...known, kinds }), quotes }
}
