import type { SendMode, Session } from '@plivan/contract/records/session.ts'

/** What sends the shop's messages. */
export interface Sender {
  mode: SendMode
  /** Messages are recorded, but not sent. */
  recording: boolean
  /** What the sender still lacks, such as "domain". */
  missing: readonly string[]
  /** The web page on which the sender is set up. */
  url: string | null
}

type SenderSession = Pick<Session, 'sendMode' | 'sendReadiness' | 'senderUrl'>

/**
 * The organisation's sender. An older server does not say what is missing, so only its mode counts.
 */
export function senderOf({ sendMode: mode, sendReadiness, senderUrl: url }: SenderSession): Sender {
  const isReady = !sendReadiness || (sendReadiness.email && sendReadiness.sms)
  const missing = isReady ? [] : missingOf(sendReadiness)
  return { mode, recording: mode === 'log' || !isReady, missing, url }
}

function missingOf({ missing, email, sms }: NonNullable<Session['sendReadiness']>) {
  return missing.length > 0 ? missing : [...(email ? [] : ['domain']), ...(sms ? [] : ['number'])]
}

const SENDER_MISSING_WORDS: Readonly<Record<string, string>> = {
  domain: 'a verified sending domain',
  number: 'an SMS number',
}

/** "a verified sending domain and an SMS number" */
export function senderMissingWords(missing: readonly string[]) {
  const words = missing.map((thing) => SENDER_MISSING_WORDS[thing] ?? thing.replaceAll('_', ' '))
  return [words.slice(0, -1).join(', '), ...words.slice(-1)].filter(Boolean).join(' and ')
}
