import { PRODUCT_LINK_MAX } from '@plivan/contract/records/product.ts'

/** The typed page address, or an empty string if the text is not one. */
export function productLink(text: string) {
  const typed = text.trim()
  const link = /^https?:\/\//i.test(typed) ? typed : `https://${typed}`
  const isAddress =
    link.length <= PRODUCT_LINK_MAX &&
    /^\S+$/.test(link) &&
    URL.canParse(link) &&
    /[^.]\.[^.]/.test(new URL(link).hostname)
  return isAddress ? link : ''
}
