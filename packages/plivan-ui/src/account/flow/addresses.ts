import { brandHost, brandLink, brandLinkValid } from '../../brands/entry/brand-link.ts'

const MIN_NAME_LENGTH = 2
/** The server rejects longer names. */
export const MAX_NAME_LENGTH = 100

export const isName = (name: string) => name.trim().length >= MIN_NAME_LENGTH

export const isEmail = (email: string) => /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(email.trim())

/** Returns the same key for every spelling of an address. */
export const addressKey = (email: string) => email.trim().toLowerCase()

export const domainOfEmail = (email: string) => addressKey(email).split('@')[1] ?? ''

export const sameAddress = (a: string | null | undefined, b: string | null | undefined) =>
  Boolean(a && b) && addressKey(a ?? '') === addressKey(b ?? '')

export const firstNameOf = (name: string) => name.trim().split(/\s+/)[0] ?? ''

/** The domain of a typed website, or null if the text is not a website. */
export function domainOfWebsite(website: string) {
  const link = brandLink(website)
  return brandLinkValid(link) ? brandHost(link).toLowerCase() : null
}

/** Guesses a name: "fern-and-ember.co.uk" becomes "Fern And Ember". */
export const nameOfDomain = (domain: string) =>
  (/([^.]+)(\.(co|com|net|org))?\.[^.]+$/.exec(domain)?.[1] ?? domain)
    .split('-')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ')
