import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Banner } from '../../kit/layout/banner.tsx'
import { senderMissingWords, senderOf } from './sender.ts'
import { SETUP_SENDER_COPY as COPY } from './setup-copy.ts'

/**
 * Reloads the session while the sender is incomplete, because the operator sets it up in the
 * browser.
 */
function readWhileMissing() {
  const { session, refreshSession } = usePlivan.getState()
  if (session && senderOf(session).recording) void refreshSession()
}

/** Explains that messages to customers are recorded but not sent, and why. */
export function SenderNotice({ className }: { className?: string }) {
  const session = usePlivan((state) => state.session)
  useReadOnReturn(readWhileMissing)
  if (!session) return null
  const { recording, missing, url } = senderOf(session)
  if (!recording) return null
  return (
    <Banner
      tone="amber"
      icon="alert"
      title={COPY.recording}
      data-missing={missing.join(' ')}
      className={className}
      action={
        missing.length > 0 &&
        url && (
          <OutLink href={url} size="sm">
            {COPY.fix}
          </OutLink>
        )
      }
    >
      · {missing.length > 0 ? COPY.missing(senderMissingWords(missing)) : COPY.logMode}
    </Banner>
  )
}
