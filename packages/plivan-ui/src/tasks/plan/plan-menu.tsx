import type { Plan } from '@plivan/contract/records/plan.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { putOffPlan } from './put-off.ts'

interface PlanMenuProps {
  ticketId: string
  plan: Plan
  /** Whether the operator is asked before credits are spent. */
  asks: boolean
  /** Approves the plan, and lets all later ones run without approval. */
  onAllowAlways: () => void
}

/** The actions for a plan other than approving it. */
export const PlanMenu = ({ ticketId, plan, asks, onAllowAlways }: PlanMenuProps) => (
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
        <DropdownMenuItem onSelect={onAllowAlways}>
          <Icon name="check-circle" size={16} />
          {COPY.allowAlways}
        </DropdownMenuItem>
      )}
    </DropdownMenuContent>
  </DropdownMenu>
)
