import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { CreditLine } from '../../kit/buttons/credit-chip.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { num } from '../../lib/figures.ts'
import { useDraftCost } from '../brief/draft-cost.ts'
import { creativeCopy } from '../creative-copy.ts'
import { unpaidPlan } from '../memory/unpaid-plan.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import { layoutOf } from '../plan/options.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { hasLines } from '../scripts/script-length.ts'
import { isPlanComplete, type ScriptsGate } from '../state/can-generate.ts'
import { NextSteps } from './next-steps.tsx'
import { PlanWords } from './plan-words.tsx'

const COPY = PLIVAN_COPY.summary
const ENTRY_POINT = 'plivan_summary'

interface SummaryStepProps {
  draft: CreativeDraft
  /** Whether the page is about to choose a product. */
  loading: boolean
  previewUrl: string | undefined
  creating: boolean
  /** Why the last attempt to make the plan failed. */
  error: string | null
  scriptsGate: ScriptsGate
  /** How the ads will differ from what the plan promises. */
  instead: readonly string[]
  onGenerate: () => void
  onWriteScripts: () => void
}

/** The whole plan, its price, and the one button that makes it. */
export function SummaryStep(props: SummaryStepProps) {
  const { draft, loading, previewUrl, creating, error, scriptsGate, instead } = props
  const { onGenerate, onWriteScripts } = props
  const { cost, summary, canSpendNow } = useDraftCost(draft)
  const ready = isPlanComplete(draft)
  const isWriting = scriptsGate === 'writing'
  // Writing scripts is free, but the button that then takes the same place spends credits.
  const { region } = usePressGuard(scriptsGate ?? 'make')

  function report(isRetry: boolean) {
    track('plivan_generate_clicked', {
      gate: scriptsGate ?? 'none',
      can_afford: canSpendNow,
      credits: cost,
      kind: draft.kind,
      count: draft.count,
      is_retry: isRetry,
    })
  }

  function generate(isRetry: boolean) {
    report(isRetry)
    const isLocked = lockHolds('make', ENTRY_POINT)
    // Remembers the unpaid plan: many operators close the window and decide days later.
    unpaidPlan.write(isLocked || !canSpendNow || null)
    if (isLocked) return
    if (canSpendNow) return onGenerate()
    toast(creativeCopy.cost.short)
    useUiStore.getState().openBuyCredits(ENTRY_POINT, cost)
  }

  return (
    <Card
      role="region"
      aria-label={COPY.label}
      data-tour-anchor={TOUR_ANCHORS.plivanSummary}
      className="p-5"
      {...region}
    >
      <PlanWords draft={draft} loading={loading} previewUrl={previewUrl} />
      {error && (
        <div role="alert" className="mt-3 flex flex-col items-start gap-2 text-13 text-red-text">
          {error}
          <Button size="sm" disabled={creating} onClick={() => generate(true)}>
            <Icon name="refresh" />
            {COPY.retry}
          </Button>
        </div>
      )}
      <div className="mt-4 border-t border-line-1 pt-4">
        <NextSteps draft={draft} scriptsWritten={draft.scripts.every(hasLines)} />
      </div>
      {instead.map((words) => (
        <p key={words} className="mt-4 flex gap-2 text-12 text-ink-2">
          <Icon name="info" size={14} className="mt-0.5 shrink-0" />
          {words}
        </p>
      ))}
      <div className="-mx-5 mt-4 flex flex-col gap-1.5 border-t border-line-1 px-5 pt-4">
        <span title={COPY.chipTitle} className="flex items-center gap-1.5 text-12 text-ink-3">
          <Icon name="sliders" size={14} />
          {settingsChip(draft)}
        </span>
        <CreditLine cost={num(cost)}>
          <b className="font-semibold text-ink-1">{num(cost)}</b> credits · {summary.what}
          {summary.after && (
            <span className={summary.short ? 'text-red-text' : undefined}> · {summary.after}</span>
          )}
        </CreditLine>
      </div>
      {scriptsGate ? (
        <Button
          block
          size="lg"
          variant="primary"
          disabled={!ready || isWriting}
          onClick={() => {
            report(false)
            onWriteScripts()
          }}
          className="mt-3.5"
        >
          {isWriting ? <Spinner tone="current" /> : <Icon name="sparkle" />}
          {isWriting ? COPY.writingScripts : COPY.writeFirst}
        </Button>
      ) : (
        <Button
          block
          size="lg"
          variant="gen"
          cost={creating ? undefined : num(cost)}
          disabled={!ready || creating}
          onClick={() => generate(false)}
          className="mt-3.5"
        >
          {creating && <Spinner tone="current" />}
          {creating ? COPY.creating : creativeCopy.cost.make(draft.kind, draft.count)}
        </Button>
      )}
    </Card>
  )
}

/** "Tall · 0:15 · 1080p" */
function settingsChip({ kind, layout, length, resolution }: CreativeDraft) {
  const shape = layoutOf(layout)?.label ?? layout
  return kind === 'video' ? [shape, length, resolution].join(' · ') : shape
}
