import type { ReactNode } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { ProductIcon } from '../../kit/look/marks.tsx'
import { LoadingSpinner } from '../../kit/progress/spinner.tsx'
import { GATE_COPY } from './gate-copy.ts'

const Screen = ({ children, ...rest }: { children: ReactNode; 'data-testid': string }) => (
  <main className="grid min-h-dvh place-items-center bg-bg-1 p-6 text-ink-1" {...rest}>
    {children}
  </main>
)

export const Booting = () => (
  <Screen data-testid="plivan-booting">
    <LoadingSpinner label={GATE_COPY.loading} />
  </Screen>
)

interface StoppedProps {
  title: string
  /** The message of the failed read. */
  reason: string | null
  onRetry: () => Promise<unknown>
  onSignOut?: () => Promise<void>
}

/** Says why the application cannot open, and offers to try again. */
export const Stopped = ({ title, reason, onRetry, onSignOut }: StoppedProps) => (
  <Screen data-testid="plivan-stopped">
    <div className="flex max-w-100 animate-page-in flex-col items-center text-center">
      <ProductIcon size={40} />
      <h1 className="mt-5 text-20 font-semibold">{title}</h1>
      <p role="alert" className="mt-2 text-14 text-ink-2">
        {reason}
      </p>
      <Button variant="primary" size="lg" className="mt-6" onClick={() => void onRetry()}>
        {GATE_COPY.retry}
      </Button>
      {onSignOut && (
        <Button variant="ghost" className="mt-2" onClick={() => void onSignOut()}>
          {GATE_COPY.signOut}
        </Button>
      )}
    </div>
  </Screen>
)
