// The lines that the message box adds to the operator's words for attached files.

export const FROM_ATTACHMENTS = 'Make an ad from the attached files.'
const OWN_PRODUCT_HEAD = 'Product: '
const OWN_PRODUCT_TAIL = ' (in the attached photo)'

/** Names the product on an attached photo. */
export const ownProductLine = (photoName: string) =>
  `${OWN_PRODUCT_HEAD}${photoName}${OWN_PRODUCT_TAIL}`

/** The photo's name in a line from `ownProductLine`, or an empty string for any other line. */
function ownProductIn(line: string) {
  const words = line.trim()
  const name = words.slice(OWN_PRODUCT_HEAD.length, -OWN_PRODUCT_TAIL.length)
  return words === ownProductLine(name) ? name : ''
}

/** The photos that a request names as the operator's products. */
export const ownProductNames = (request: string | null | undefined) =>
  new Set((request ?? '').split('\n').flatMap((line) => ownProductIn(line) || []))

/** A line that names a product of the account, with an identifier that only the service needs. */
const PRODUCT_SLUG = /^(Product: .+) (?:\(slug \S+\)|\[\S+\])$/gm

/** The request as the operator sees it, without product identifiers. */
export const withoutSlugs = (request: string) => request.replace(PRODUCT_SLUG, '$1')

/** The operator's own words, without the added lines. */
export const writtenWords = (request: string) =>
  request
    .split('\n')
    .filter((line) => line.trim() !== FROM_ATTACHMENTS && !ownProductIn(line))
    .join('\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
