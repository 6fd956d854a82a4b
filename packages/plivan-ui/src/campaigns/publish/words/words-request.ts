import {
  AD_WORDS_AUDIENCE_MAX,
  AD_WORDS_CREATIVE_ID_MAX,
  AD_WORDS_EXCLUDE_LINE_MAX,
  AD_WORDS_EXCLUDE_MAX,
  AD_WORDS_PAGE_MAX,
  AD_WORDS_PLACEMENT_MAX,
  AD_WORDS_PRODUCT_MAX,
  AD_WORDS_PRODUCT_NAME_MAX,
  AD_WORDS_TIME_ZONE_MAX,
  AD_WORDS_TITLE_MAX,
  type AdWordsRequest,
} from '@plivan/contract/records/ad-words.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import {
  offeredLinesOf,
  AD_COPY_FIELDS,
  type WordField,
  wordOf,
  type WordsState,
} from './row-words.ts'

/** What the service is told about an ad before it writes the copy. Empty values are not sent. */
export interface WordsSubject {
  title?: string | undefined
  product?: string | undefined
  productName?: string | undefined
  productPage?: string | undefined
  placement?: string | undefined
  audience?: string | undefined
  timeZone?: string | undefined
  /**
   * Whether the organisation has brands. If so, the answer contains the ad copy for the page's
   * brand.
   */
  variants: boolean
}

const LIMITS = {
  title: AD_WORDS_TITLE_MAX,
  product: AD_WORDS_PRODUCT_MAX,
  productName: AD_WORDS_PRODUCT_NAME_MAX,
  productPage: AD_WORDS_PAGE_MAX,
  placement: AD_WORDS_PLACEMENT_MAX,
  audience: AD_WORDS_AUDIENCE_MAX,
  timeZone: AD_WORDS_TIME_ZONE_MAX,
}

export function adWordsBody(
  { creativeId, pageId = '' }: PendingEntry,
  { variants, ...subject }: WordsSubject,
  exclude: readonly string[],
): AdWordsRequest {
  const texts = Object.entries(LIMITS).flatMap(([field, max]) => {
    const said = cut(new Map(Object.entries(subject)).get(field) ?? '', max)
    return said ? [[field, said]] : []
  })
  return {
    creativeId: creativeId.slice(0, AD_WORDS_CREATIVE_ID_MAX),
    exclude: [...exclude],
    ...Object.fromEntries(texts),
    ...(variants && { variants }),
    ...(variants && /^\d{1,64}$/.test(pageId) && { pageId }),
  }
}

const cut = (text: string, max: number) => text.trim().slice(0, max).trim()

const allWords = (row: PendingEntry) => AD_COPY_FIELDS.map((field) => wordOf(row, field))

/** Lines that new ad copy must not repeat: those of the other ads, and the row's own initial copy. */
export const adWordsExclude = (row: PendingEntry, others: readonly PendingEntry[]) =>
  distinctLines([...others.flatMap(allWords), row.headline, row.text])

/**
 * Lines that more ideas for one field must not repeat. The most relevant come first, because the
 * request accepts only a limited number.
 */
export const moreWordsExclude = (
  row: PendingEntry,
  writing: WordsState,
  field: WordField,
  live: readonly string[],
  others: readonly PendingEntry[],
) =>
  distinctLines([
    ...allWords(row),
    ...offeredLinesOf(writing, field),
    ...AD_COPY_FIELDS.filter((other) => other !== field).flatMap((other) =>
      offeredLinesOf(writing, other),
    ),
    ...live,
    ...writing.past.toReversed(),
    ...others.flatMap(allWords),
  ])

function distinctLines(lines: readonly string[]) {
  const distinct = new Map<string, string>()
  for (const line of lines) {
    const said = cut(line, AD_WORDS_EXCLUDE_LINE_MAX)
    const words = said.toLowerCase().replace(/\s+/g, ' ')
    if (words && !distinct.has(words)) distinct.set(words, said)
  }
  return [...distinct.values()].slice(0, AD_WORDS_EXCLUDE_MAX)
}
