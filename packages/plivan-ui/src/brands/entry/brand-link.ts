import { readableHost } from '@plivan/contract/host-name.ts'

/** Turns a typed website into the link that is saved for a brand. */
export function brandLink(text: string) {
  const typed = text.trim()
  return typed && `https://${typed.replace(/^https?:\/\//i, '')}`
}

export const brandLinkValid = (link: string) =>
  /^https:\/\/[^/\s]+\.[^/\s]+/i.test(link) &&
  URL.canParse(link) &&
  new URL(link).hostname.includes('.')

/** The website without "https://" and "www.". */
export const brandHost = (link: string) =>
  URL.canParse(link) ? readableHost(new URL(link).hostname).replace(/^www\./i, '') : link

/** The first letter of the name, or a whole emoji. */
export const brandInitial = (name: string) => /\S/u.exec(name)?.[0].toLocaleUpperCase() ?? '·'
