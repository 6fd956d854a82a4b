import { Button } from '../../../kit/buttons/button.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import { useMakeVersion } from '../verdicts/make-version.ts'

interface MakeVersionButtonProps {
  chatId: string
  size?: 'sm' | 'lg'
  disabled?: boolean
  className?: string
}

/** Sends all notes of the chat together. */
export function MakeVersionButton({
  chatId,
  size = 'sm',
  disabled = false,
  className,
}: MakeVersionButtonProps) {
  const { count, version, busy, send } = useMakeVersion(chatId)
  return (
    count > 0 && (
      <Button
        variant="primary"
        size={size}
        disabled={disabled}
        aria-disabled={busy}
        aria-busy={busy}
        className={className}
        onClick={send}
      >
        {busy && <Spinner size="sm" tone="current" />}
        {REVIEW_COPY.notes.make(version, count)}
      </Button>
    )
  )
}
