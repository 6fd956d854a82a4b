import type { Service } from '../module.ts'

/** A mail that a real service would have sent. */
export interface Mail {
  id: string
  to: string
  subject: string
  text: string
  code: string | null
  /** A link to a page of this service. */
  link: { label: string; path: string } | null
  /** The link for unsubscribing from a shop's emails or texts. */
  leave?: { label: string; path: string }
}

export function sendMail({ store, print, url }: Service, mail: Omit<Mail, 'id'>) {
  store.commit((change) => change.put('mails', { id: change.newId('mail'), ...mail }))
  const what = mail.code ? `code ${mail.code}` : mail.link && url() + mail.link.path
  print(`Mail to ${mail.to}: ${mail.subject}${what ? `, ${what}` : ''}`)
}
