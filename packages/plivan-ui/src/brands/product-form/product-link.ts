import { PRODUCT_LINK_MAX } from '@plivan/contract/records/product.ts'

/** The page address that was typed, or nothing when it is none. */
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
