import type { Plan } from '@plivan/contract/records/plan.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { allowSpending } from '../../settings/entry/spend-approval.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { putOffPlan } from './put-off.ts'

interface PlanMenuProps {
  ticketId: string
  plan: Plan
  /** The account is asked before credits are spent. */
  asks: boolean
  onApprove: () => Promise<void>
}

/** What else can be done with a plan than to approve it. */
export function PlanMenu({ ticketId, plan, asks, onApprove }: PlanMenuProps) {
  async function allowAlways() {
    try {
      await allowSpending()
    } catch (error) {
      showFailure(error, 'ticket_allow_always')
      return
    }
    await onApprove()
  }

  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" size="icon" aria-label={COPY.more} title={COPY.more}>
          <Icon name="more-vertical" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => void putOffPlan(ticketId, plan)}>
          <Icon name="clock" size={16} />
          {COPY.later}
        </DropdownMenuItem>
        {asks && (
          <DropdownMenuItem onSelect={() => void allowAlways()}>
            <Icon name="check-circle" size={16} />
            {COPY.allowAlways}
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
