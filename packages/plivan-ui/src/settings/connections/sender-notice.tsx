import type { Session } from '@plivan/contract/records/session.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Banner } from '../../kit/layout/banner.tsx'
import { CONNECTIONS_COPY } from './connections-copy.ts'

const COPY = CONNECTIONS_COPY.sender

/** What the organisation's sender still lacks; an older server does not say it. */
export function missingOf({ sendReadiness }: Pick<Session, 'sendReadiness'>) {
  if (!sendReadiness || (sendReadiness.email && sendReadiness.sms)) return []
  const { missing, email, sms } = sendReadiness
  if (missing.length > 0) return missing
  return [...(email ? [] : ['domain']), ...(sms ? [] : ['number'])]
}

/** "a verified sending domain and an SMS number" */
export function missingWords(missing: readonly string[]) {
  const things: Readonly<Record<string, string>> = COPY.things
  const words = missing.map((thing) => things[thing] ?? thing.replaceAll('_', ' '))
  return [words.slice(0, -1).join(', '), ...words.slice(-1)].filter(Boolean).join(' and ')
}

/** Says that messages to customers are only recorded, and why. */
export function SenderNotice() {
  const session = usePlivan((state) => state.session)
  if (!session) return null
  const missing = missingOf(session)
  if (session.sendMode !== 'log' && missing.length === 0) return null
  return (
    <Banner
      tone="amber"
      icon="alert"
      title={COPY.recording}
      data-missing={missing.join(' ')}
      action={
        missing.length > 0 &&
        session.senderUrl && (
          <OutLink href={session.senderUrl} size="sm">
            {COPY.fix}
          </OutLink>
        )
      }
    >
      · {missing.length > 0 ? COPY.missing(missingWords(missing)) : COPY.logMode}
    </Banner>
  )
}
