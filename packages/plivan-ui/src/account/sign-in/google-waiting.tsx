import { Button } from '../../kit/button.tsx'
import { Spinner } from '../../kit/spinner.tsx'
import { AUTH_COPY } from '../auth-copy.ts'

interface GoogleWaitingProps {
  /** Only the desktop can stop a sign-in that runs in the browser. */
  desktop: boolean
  onCancel: () => void
}

export function GoogleWaiting({ desktop, onCancel }: GoogleWaitingProps) {
  const copy = AUTH_COPY.googleWaiting
  return (
    <div className="flex grow animate-page-in flex-col items-center justify-center pb-10 text-center">
      <output className="flex flex-col items-center gap-4">
        <Spinner size="lg" />
        <span className="text-20 font-semibold">{copy.title}</span>
      </output>
      <p className="mt-1.5 max-w-75 text-14 text-ink-2">{copy.body}</p>
      {desktop && (
        <Button size="lg" className="mt-6" onClick={onCancel}>
          {copy.cancel}
        </Button>
      )}
    </div>
  )
}
