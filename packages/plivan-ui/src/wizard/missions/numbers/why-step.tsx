import type { Remote } from '../../../data/entry/use-remote.ts'
import { PIECES_COPY } from '../../../kit/copy/pieces-copy.ts'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { LoadingSpinner } from '../../../kit/progress/spinner.tsx'
import { Markdown } from '../../../kit/text/markdown.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { withoutBullets } from './week-read.ts'

const COPY = missionsCopy.numbers

interface WhyStepProps {
  why: Remote<{ text: string; bullets: string[] }>
  onRetry: () => void
}

/** Explains why the figures moved. The mission can continue without an answer. */
export const WhyStep = ({ why, onRetry }: WhyStepProps) => (
  <StepForm title={COPY.whyTitle}>
    {why.state === 'loading' && <LoadingSpinner label={COPY.whyReading} />}
    {why.state === 'error' && (
      <ErrorState
        title={COPY.whyFailed}
        message={why.message}
        retryLabel={PIECES_COPY.notice.retry}
        onRetry={onRetry}
      />
    )}
    {why.state === 'ready' && (
      <Markdown
        text={[
          withoutBullets(why.data.text),
          why.data.bullets.map((bullet) => `- ${bullet}`).join('\n'),
        ].join('\n\n')}
      />
    )}
  </StepForm>
)
