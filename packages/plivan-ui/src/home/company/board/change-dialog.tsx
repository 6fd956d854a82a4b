import type { ReactNode } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  focusDialog,
} from '../../../kit/layers/dialog.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { ApprovalHoldNotice } from '../../../work/answers/approval-hold-notice.tsx'
import { COMPANY_COPY } from '../company-copy.ts'
import { HomeArt, WillList } from '../home-parts.tsx'
import type { PickDialog, useDailyPicks } from './use-daily-picks.ts'

const { receipt: COPY, card: CARD } = COMPANY_COPY

type Receipt = NonNullable<Autonomy['daily'][number]['receipt']>
type Picks = ReturnType<typeof useDailyPicks>

interface ApproveDialogProps {
  pick: Autonomy['daily'][number]
  held: Extract<PickDialog, { type: 'approve' }>['held']
  picks: Picks
}

/** Shows a change before it is made. */
export function ApproveDialog({ pick, held, picks }: ApproveDialogProps) {
  const { id, receipt, willDo, cta } = pick
  const isBusy = picks.busy.has(id)
  if (!receipt) return null
  return (
    <ChangeDialog title={receipt.title} sub={COPY.sub} picture={pick.picture} onClose={picks.close}>
      {held && (
        <ApprovalHoldNotice
          hold={held.hold}
          summary={receipt.title}
          action={cta}
          onRetry={() => picks.approve(pick)}
        />
      )}
      <ReceiptBody receipt={receipt} />
      {willDo && (
        <div className="grid grid-cols-2 gap-6 max-sm:grid-cols-1">
          <WillList title={CARD.does} icon="check" lines={willDo.does} />
          <WillList title={CARD.wont} icon="shield" lines={willDo.wont} quiet />
        </div>
      )}
      <footer className="flex flex-wrap items-center gap-3">
        <Button variant="ghost" className="-ml-4" onClick={picks.close}>
          {COPY.notNow}
        </Button>
        <Applies receipt={receipt} />
        {!held && (
          <Button
            variant="primary"
            disabled={isBusy}
            aria-busy={isBusy}
            onClick={() => void picks.approve(pick)}
          >
            <LoadingButton isLoading={isBusy} loadingText={COPY.working}>
              {cta}
            </LoadingButton>
          </Button>
        )}
      </footer>
    </ChangeDialog>
  )
}

interface ReceiptDialogProps {
  entry: Autonomy['log'][number]
  picks: Picks
}

/** Shows what was changed, and offers to undo it. */
export function ReceiptDialog({ entry, picks }: ReceiptDialogProps) {
  const { id, receipt, note } = entry
  const isBusy = picks.busy.has(id)
  // The log marks the entry as undone before the undo has finished.
  const undone = entry.undone && !isBusy
  return (
    <ChangeDialog title={receipt.title} sub={note} onClose={picks.close}>
      <ReceiptBody receipt={receipt} />
      <footer className="flex flex-wrap items-center gap-3">
        <Button
          variant={undone ? 'primary' : 'ghost'}
          className={undone ? 'order-last' : '-ml-4'}
          onClick={picks.close}
        >
          {COPY.close}
        </Button>
        <Applies receipt={receipt} />
        {!undone && (
          <Button disabled={isBusy} aria-busy={isBusy} onClick={() => void picks.undo(id)}>
            <LoadingButton isLoading={isBusy} loadingText={COPY.undo}>
              <Icon name="undo" />
              {COPY.undo}
            </LoadingButton>
          </Button>
        )}
      </footer>
    </ChangeDialog>
  )
}

interface ChangeDialogProps {
  title: string
  sub: string
  picture?: string | undefined
  onClose: () => void
  children: ReactNode
}

const ChangeDialog = ({ title, sub, picture, onClose, children }: ChangeDialogProps) => (
  <Dialog open onOpenChange={(next) => !next && onClose()}>
    <DialogContent size="md" onOpenAutoFocus={focusDialog}>
      <div className="flex min-w-0 items-center gap-3.5">
        {picture && <HomeArt src={picture} size="dialog" />}
        <DialogHeader>
          <DialogTitle>{title}</DialogTitle>
          <DialogDescription>{sub}</DialogDescription>
        </DialogHeader>
      </div>
      {children}
    </DialogContent>
  </Dialog>
)

const Applies = ({ receipt: { applies } }: { receipt: Receipt }) => (
  <span className="ml-auto flex min-w-0 items-center gap-2 text-13 text-ink-3">
    <Icon name="clock" size={14} />
    <span className="truncate">{applies}</span>
  </span>
)

const ReceiptBody = ({ receipt: { rows, flagged, evidence } }: { receipt: Receipt }) => (
  <>
    <ChangeRows rows={rows} />
    {flagged && (
      <p className="flex gap-2 text-13 text-amber-text">
        <Icon name="alert" size={16} className="mt-px shrink-0" />
        {flagged}
      </p>
    )}
    <div>
      <h3 className="text-13 font-semibold">{COPY.why}</h3>
      <p className="mt-0.5 text-13 [overflow-wrap:anywhere] text-ink-2">{evidence}</p>
    </div>
  </>
)

/** The changed values, before and after. A dash means that there was no value before. */
const ChangeRows = ({ rows }: Pick<Receipt, 'rows'>) => (
  <div className="max-h-[232px] overflow-y-auto rounded-md bg-glass-1 px-4 inset-shadow-edge">
    <table className="w-full text-14 tabular-nums">
      <tbody>
        {rows.map(([label, before, after], at) => (
          <tr key={`${label} ${at}`} className="h-12 not-first:shadow-hairline-t">
            <th
              scope="row"
              className="max-w-0 truncate pr-3 text-left text-13 font-normal text-ink-2"
            >
              {label}
            </th>
            <td className="w-px text-right whitespace-nowrap text-ink-3">
              {before !== '-' && before}
            </td>
            <td aria-hidden className="w-px px-3 text-ink-3">
              {before !== '-' && <Icon name="arrow-right" size={14} />}
            </td>
            <td className="w-px font-semibold whitespace-nowrap">{after}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
)
