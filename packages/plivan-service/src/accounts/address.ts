import { z } from 'zod'

/** Providers of personal email addresses. "mail.example" is used by the demo. */
const PERSONAL_DOMAINS = new Set([
  'mail.example',
  'gmail.com',
  'googlemail.com',
  'gmx.de',
  'gmx.net',
  'hotmail.com',
  'icloud.com',
  'live.com',
  'me.com',
  'outlook.com',
  'proton.me',
  'protonmail.com',
  'web.de',
  'yahoo.com',
])

/** Mailboxes that several people read. A code sent to one does not prove who entered it. */
const SHARED_MAILBOXES = new Set([
  'admin',
  'contact',
  'hello',
  'info',
  'office',
  'sales',
  'support',
])

export const addressKey = (email: string) => email.trim().toLowerCase()

export const isAddress = (email: string) => z.email().safeParse(addressKey(email)).success

export const domainOf = (email: string) => addressKey(email).replace(/^.*@/, '')

const mailboxOf = (email: string) => addressKey(email).replace(/@.*$/, '')

export const addressKind = (email: string) =>
  PERSONAL_DOMAINS.has(domainOf(email)) ? 'personal' : 'company'

export const isSharedMailbox = (email: string) => SHARED_MAILBOXES.has(mailboxOf(email))

/** The address "busy@…" is always rate-limited, to demonstrate that error. */
export const isAlwaysRateLimited = (email: string) => mailboxOf(email) === 'busy'
