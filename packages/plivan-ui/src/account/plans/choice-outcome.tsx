import { InlineError } from '../../kit/inline-error.tsx'
import { LoadingSpinner } from '../../kit/spinner.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import { UnopenedPage } from './unopened-page.tsx'
import type { PlanChoice } from './use-plan-choice.ts'

/** What came of a pick that has not brought the plan yet. */
export function ChoiceOutcome({ failure, payment }: Pick<PlanChoice, 'failure' | 'payment'>) {
  if (failure) return <InlineError className="self-center">{failure}</InlineError>
  if (payment === null) return null
  if (payment !== 'opened') return <UnopenedPage url={payment.url} />
  return (
    <div className="flex justify-center">
      <LoadingSpinner label={PLANS_COPY.browser.opened} />
    </div>
  )
}
