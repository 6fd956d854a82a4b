import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Banner } from '../../kit/layout/banner.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { treeOver } from '../entry/meta-tree.ts'
import { clockWords } from '../rows/words.ts'
import { CAMPAIGNS_STATE_KEY } from '../state/slot-keys.ts'

const tree = treeOver()

/** Which days the figures cover, and until when. */
export function FiguresTime() {
  const loadedAt = tree.useStore((state) => state.loadedAt)
  return loadedAt && <span className="text-13 text-ink-3">{COPY.days(clockWords(loadedAt))}</span>
}

/** Says what could not be read just now, though older data still shows. */
export function ReadProblem() {
  const { error, loadedAt } = tree.useStore()
  const groups = useStateSlot('org', CAMPAIGNS_STATE_KEY)
  if (error && loadedAt) {
    const message = COPY.old.message(clockWords(loadedAt))
    return <Problem title={COPY.old.title} message={message} onRetry={() => tree.reload()} />
  }
  const readGroups = () => getStateStore().load('org', CAMPAIGNS_STATE_KEY, true)
  return groups.status === 'error' && <Problem {...COPY.groupsFailed} onRetry={readGroups} />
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
      <Button size="sm" onClick={() => void onRetry()}>
        {COPY.tryAgain}
      </Button>
    }
  >
    {message}
  </Banner>
)
