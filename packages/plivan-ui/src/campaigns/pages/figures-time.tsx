import { Button } from '../../kit/buttons/button.tsx'
import { Banner } from '../../kit/layout/banner.tsx'
import { clockWords } from '../../lib/format-time.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { campaigns, useCampaigns } from '../entry/campaigns.ts'

/** Shows which days the figures cover and when they were read. */
export function FiguresTime() {
  const { fetchedAt } = useCampaigns()
  return (
    fetchedAt && (
      <span className="text-13 text-ink-3">
        {COPY.updated(COPY.lastDays(30), clockWords(fetchedAt))}
      </span>
    )
  )
}

/** Reports a failed read while older data is still shown. */
export function ReadProblem() {
  const { error, fetchedAt, groupsFailed } = useCampaigns()
  if (error && fetchedAt) {
    const message = COPY.old.message(clockWords(fetchedAt))
    return <Problem title={COPY.old.title} message={message} onRetry={() => campaigns().reload()} />
  }
  return groupsFailed && <Problem {...COPY.groupsFailed} onRetry={() => campaigns().load()} />
}

interface ProblemProps {
  title: string
  message: string
  onRetry: () => Promise<unknown>
}

const Problem = ({ title, message, onRetry }: ProblemProps) => (
  <Banner
    tone="amber"
    title={title}
    className="mb-4"
    action={
      <Button size="sm" variant="ghost" onClick={() => void onRetry()}>
        {COPY.tryAgain}
      </Button>
    }
  >
    {message}
  </Banner>
)
