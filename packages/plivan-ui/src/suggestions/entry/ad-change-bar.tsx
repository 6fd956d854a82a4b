import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showResult } from '../../work/answers/show-result.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { runAdChange } from './run-ad-change.ts'

const COPY = SUGGESTIONS_COPY.chat

const presses = createOneAtATime()

/** Whether the chat carries a change to an ad that has not been made yet. */
export const hasPendingAdChange = ({
  adChange,
  execution,
  archivedAt,
}: Pick<Ticket, 'adChange' | 'execution' | 'archivedAt'>) =>
  Boolean(adChange) && !archivedAt && ['idle', 'failed'].includes(execution.status)

/** Shows a button that makes the ad change carried by a chat. */
export function AdChangeBar({ ticket }: { ticket: Pick<Ticket, 'id' | 'title' | 'adChange'> }) {
  const { id, title, adChange } = ticket
  const isBusy = presses.useIsRunning(id)
  if (!adChange) return null
  const change = () => presses.run(id, () => runAdChange(id, adChange))
  const run = async () =>
    showResult(await change(), 'ad_change_run', { what: COPY.what(title), again: change })
  return (
    <div className="flex flex-wrap items-center gap-3 px-1 py-1">
      <Icon name="megaphone" className="text-ink-3" />
      <span className="min-w-0 flex-1 text-14 text-ink-2">{COPY.waits}</span>
      <Button variant="primary" disabled={isBusy} aria-busy={isBusy} onClick={() => void run()}>
        <LoadingButton isLoading={isBusy} loadingText={COPY.changing}>
          {COPY.actions[adChange.action]}
        </LoadingButton>
      </Button>
    </div>
  )
}
