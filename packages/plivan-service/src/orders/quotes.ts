/** What stands in quotation marks. An apostrophe is none. */
const QUOTED =
  /[“„«"]([^“”„«»"]{1,200})[”“»"]|(?:^|[\s(:])['‘]([^\n]{1,200}?)['’](?=$|[\s.,;:!?)])/gu

export const quotesIn = (text: string) =>
  [...text.matchAll(QUOTED)].map(([, one, other]) => (one ?? other ?? '').trim()).filter(Boolean)

/** What a request says itself. Words in quotation marks stand on the picture, and speak for themselves. */
export const withoutQuotes = (text: string) => text.replace(QUOTED, ' “”')
