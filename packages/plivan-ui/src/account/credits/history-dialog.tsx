import { CREDIT_LEDGER_FILTERS, type CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import { track } from '../../core/analytics/track.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { type CreditsView, useCredits } from '../entry/credits.ts'
import { usePaymentFailed } from '../entry/payment-due.ts'
import { planName, resetDay } from '../entry/plan-catalogue.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import type { CreditLedgerRow } from './ledger-rows.ts'

const COPY = CREDITS_COPY.history
const TABS = CREDIT_LEDGER_FILTERS.map((value) => ({ value, label: COPY.tabs[value] }))

const filterOf = (tab: string): CreditLedgerFilter =>
  CREDIT_LEDGER_FILTERS.find((filter) => filter === tab) ?? 'all'

/** Lists all credits that were added or spent. */
export function CreditsHistoryDialog() {
  const open = useUiStore((ui) => ui.creditsHistoryOpen)
  const tab = useUiStore((ui) => filterOf(ui.creditsTab))
  const { closeCreditHistory, openBuyCredits, setCreditsTab } = useUiStore.getState()
  const credits = useCredits()
  // After a failed payment the account counts as free, although it has a plan to return to.
  const stopped = usePaymentFailed()
  const rows = credits.rows(tab)

  function pick(value: string) {
    const filter = filterOf(value)
    setCreditsTab(filter)
    track('credits_history_tab_changed', {
      tab: filter,
      row_count: credits.rows(filter).length,
    })
  }

  return (
    <Dialog open={open} onOpenChange={(next) => next || closeCreditHistory()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>
            {historyLine(stopped ? { ...credits, plan: null } : credits)}
          </DialogDescription>
        </DialogHeader>
        <Segmented aria-label={COPY.title} options={TABS} value={tab} onValueChange={pick} />
        {rows.length > 0 ? (
          <div
            role="region"
            aria-label={COPY.title}
            // The list scrolls, so it has to be focusable by keyboard.
            // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
            tabIndex={0}
            className="-mx-6 max-h-[52vh] min-h-60 overflow-y-auto px-6"
          >
            {rows.map((row) => (
              <HistoryRow key={row.id} row={row} />
            ))}
          </div>
        ) : (
          <EmptyState
            icon={<Icon name="history" />}
            title={credits.balance === null ? COPY.unread : COPY.empty}
            className="min-h-60 justify-center"
          />
        )}
        <DialogFooter>
          <Button variant="primary" onClick={() => openBuyCredits('credits_history')}>
            <Icon name="plus" />
            {COPY.buy}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

function historyLine({
  balance,
  balanceText,
  source,
  plan,
  monthly,
  resetsAt,
}: Pick<CreditsView, 'balance' | 'balanceText' | 'source' | 'plan' | 'monthly' | 'resetsAt'>) {
  if (balance === null) return COPY.noPlan
  const day = resetDay(resetsAt)
  const back =
    monthly !== null && monthly > 0 && day !== null ? COPY.backTo(num(monthly), day) : null
  return COPY.line(
    balanceText,
    balance === 1,
    source === 'zorvel' && plan ? planName(plan) : null,
    back,
  )
}

const HistoryRow = ({ row: { t, n, when } }: { row: CreditLedgerRow }) => (
  <ListRow
    leading={
      <TileIcon tone={n > 0 ? 'green' : 'neutral'}>
        <Icon name={rowIcon(t, n)} />
      </TileIcon>
    }
    title={t}
    sub={when}
    right={
      <span className={cn('text-14 font-medium tabular-nums', n > 0 && 'text-green-text')}>
        {ledgerAmount(n)}
      </span>
    }
  />
)

function rowIcon(title: string, amount: number): IconName {
  if (amount > 0) return 'plus'
  if (/\bcredits\b/i.test(title)) return 'history'
  return /\b(picture|image|photo)/i.test(title) ? 'image' : 'video'
}

/** Uses a real minus sign, which is as wide as the plus. */
const ledgerAmount = (n: number) => `${n > 0 ? '+' : '−'}${num(Math.abs(n))}`
