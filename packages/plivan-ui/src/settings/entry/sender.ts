import type { SendMode, Session } from '@plivan/contract/records/session.ts'

/** The service that sends the shop's messages. */
export interface Sender {
  mode: SendMode
  /** True if messages are recorded but not sent. */
  recording: boolean
  /** What is still missing from the sender's setup, such as "domain". */
  missing: readonly string[]
  /** The web page for setting up the sender. */
  url: string | null
}

type SenderSession = Pick<Session, 'sendMode' | 'sendReadiness' | 'senderUrl'>

/** The organisation's sender. Older servers do not report what is missing, so only the mode counts. */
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

/** Lists what is missing: "a verified sending domain and an SMS number". */
export function senderMissingWords(missing: readonly string[]) {
  const words = missing.map((thing) => SENDER_MISSING_WORDS[thing] ?? thing.replaceAll('_', ' '))
  return [words.slice(0, -1).join(', '), ...words.slice(-1)].filter(Boolean).join(' and ')
}
