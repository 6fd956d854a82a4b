import type { Session } from '@plivan/contract/records/session.ts'
import type { Organization } from '../accounts/account.ts'

type Sender = Pick<Session, 'sendMode' | 'sendReadiness' | 'senderUrl'>

const READY = { email: true, sms: true, missing: [] }
const NO_NUMBER = { email: true, sms: false, missing: ['number'] }

/** The organisation's message sender. Unless set otherwise, a company's sender is ready. */
export function senderOf({ platform, sender = {} }: Organization): Sender {
  const isCompany = platform === 'enterprise'
  return {
    sendMode: sender.sendMode ?? (isCompany ? 'live' : 'log'),
    // Undefined means not set. Null is a valid setting, for a server that does not know.
    sendReadiness:
      sender.sendReadiness === undefined ? (isCompany ? READY : NO_NUMBER) : sender.sendReadiness,
    senderUrl: sender.senderUrl ?? null,
  }
}

/** Whether messages are only logged and not sent. */
export function isRecording(organization: Organization) {
  const { sendMode, sendReadiness } = senderOf(organization)
  const isReady = !sendReadiness || (sendReadiness.email && sendReadiness.sms)
  return sendMode === 'log' || !isReady
}
