import { type Knowledge, openSentence, type Sentence } from '@plivan/contract/reading/sentence.ts'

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

export function openRequest(text: string, known: Knowledge = {}): Request {
  const quotes = quotesIn(text)
  let place = 0
  const numbered = withoutQuotes(text)
    // Notes on a picture are a numbered list.
    .replaceAll(/^\d+\. /gm, '. ')
    .replaceAll('“”', () => `“${place++}”`)
  const kinds = [/“\d+”/g, ...(known.kinds ?? [])]
  return { ...openSentence(numbered, { ...known, kinds }), quotes }
}
