import { Button } from '../../kit/buttons/button.tsx'
import { BROWSER_COPY } from '../../kit/copy/browser-copy.ts'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { Step } from '../step/step.tsx'

interface GoogleWaitingProps {
  /** The URL of the sign-in page; null until it is known, and always for a web client. */
  page: string | null
  onCancel: () => void
}

export function GoogleWaiting({ page, onCancel }: GoogleWaitingProps) {
  const copy = AUTH_COPY.googleWaiting
  return (
    <Step title={copy.title} body={copy.body} state={{ busy: false, error: null }} acts={null}>
      {page ? (
        <BrowserWait url={page} title={copy.waiting} onCancel={onCancel} />
      ) : (
        <div className="flex items-center justify-between">
          <Spinner />
          {/* The page's URL is lost on a reload, even if the sign-in is still running. */}
          <Button type="button" size="sm" variant="ghost" onClick={onCancel}>
            {BROWSER_COPY.cancel}
          </Button>
        </div>
      )}
    </Step>
  )
}
