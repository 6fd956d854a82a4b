import { readableHost } from '@plivan/contract/host-name.ts'

/** What was typed as a brand's website, as the link that the brand keeps. */
export function brandLink(text: string) {
  const typed = text.trim()
  return typed && `https://${typed.replace(/^https?:\/\//i, '')}`
}

export const brandLinkValid = (link: string) =>
  /^https:\/\/[^/\s]+\.[^/\s]+/i.test(link) &&
  URL.canParse(link) &&
  new URL(link).hostname.includes('.')

/** The website as people say it. */
export const brandHost = (link: string) =>
  URL.canParse(link) ? readableHost(new URL(link).hostname).replace(/^www\./i, '') : link

/** A whole character, also when it is an emoji. */
export const brandInitial = (name: string) => /\S/u.exec(name)?.[0].toLocaleUpperCase() ?? '·'
