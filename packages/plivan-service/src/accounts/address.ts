import { z } from 'zod'

/** Mail providers at which people have an address of their own. "mail.example" is the demo's. */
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

/** Mailboxes that several people read, so a code sent there proves nothing about anybody. */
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

export const isShared = (email: string) => SHARED_MAILBOXES.has(mailboxOf(email))

/** Whoever writes "busy@…" gets what comes of too many tries. */
export const isBusy = (email: string) => mailboxOf(email) === 'busy'
