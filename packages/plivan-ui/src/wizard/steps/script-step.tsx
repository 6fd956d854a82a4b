import { Button } from '../../kit/buttons/button.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SpinnerChip } from '../../kit/progress/spinner.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { creativeCopy } from '../creative-copy.ts'
import { type MetaTone, StepCard } from '../parts/step-card.tsx'
import { type CreativeDraft, hasProduct } from '../plan/draft.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { scriptsMeta } from '../scripts/script-rows.ts'
import type { DraftScriptRow } from '../scripts/script-state.ts'
import { canAskForScripts } from '../scripts/scripts-request.ts'
import { writtenFromLine } from '../scripts/written-from.ts'
import type { WizardState } from '../state/wizard-state.ts'
import { ScriptRow } from './script-row.tsx'
import { Writing } from './writing.tsx'
import { WrittenFrom } from './written-from.tsx'

const { scripts: SCRIPTS } = creativeCopy
const { script: COPY, steps } = PLIVAN_COPY

interface ScriptStepProps {
  n: number
  draft: CreativeDraft
  rows: readonly DraftScriptRow[]
  status: WizardState['scriptsStatus']
  error: string | null
  errorCode?: string | undefined
  /** True if only some of the scripts are being written. */
  partial: boolean
  /** True if scripts were written for this plan before. */
  written: boolean
  /** Whether a photo of the product is sent with the plan. */
  hasPhoto: boolean
  previewUrl: string | undefined
  /** The key of the open row. */
  open: string | null
  onToggle: (key: string) => void
  onEdit: (key: string, line: number, value: string) => void
  onRedraft: (key: string) => void
  onWrite: () => void
  onStop: () => void
  onRetry: () => void
  onWriteAgain: (keys: string[]) => void
}

/**
 * Offers to write the scripts, shows that they are being written, and then lets the operator edit
 * them.
 */
export function ScriptStep(props: ScriptStepProps) {
  const { n, draft, rows, status, error, errorCode, partial, written, open, hasPhoto, previewUrl } =
    props
  const { onToggle, onEdit, onRedraft, onWrite, onStop, onRetry, onWriteAgain } = props
  const isLoading = status === 'loading'
  const isSlow = useSlow(isLoading)
  const isWriting = isLoading && !partial
  const hasFailed = status === 'error'
  const offers = !isLoading && !hasFailed && !written
  // Scripts that the operator has edited are replaced only by their own button.
  const unedited = rows.filter(({ edited }) => !edited).map(({ key }) => key)
  const card = { n, title: steps.script, tourAnchor: 'plivanScriptStep' } as const

  if (!hasProduct(draft) || !canAskForScripts(rows)) {
    const why = rows.length > 0 ? COPY.tooMany : SCRIPTS.empty
    return (
      <StepCard {...card}>
        <p className="rounded-md bg-glass-1 px-4 py-5 text-center text-13 text-ink-3">
          {hasProduct(draft) ? why : COPY.noProduct}
        </p>
      </StepCard>
    )
  }
  return (
    <StepCard {...card} {...metaOf(rows, draft.length, { isWriting, offers })}>
      {(offers || isWriting || (hasFailed && !written)) && (
        <div className="flex items-center gap-6 @max-[680px]/page:flex-col @max-[680px]/page:items-start">
          <WrittenFrom draft={draft} rows={rows} hasPhoto={hasPhoto} previewUrl={previewUrl} />
          {offers && (
            <div className="flex flex-col items-center gap-1.5">
              <Button variant="ai" onClick={onWrite}>
                <Icon name="sparkle" />
                {SCRIPTS.written.write(rows.length)}
              </Button>
              <span className="text-12 text-ink-3">{SCRIPTS.written.free}</span>
            </div>
          )}
        </div>
      )}
      {isWriting && <Writing draft={draft} count={rows.length} />}
      {isLoading && partial && (
        <SpinnerChip className="mb-2 self-start">{SCRIPTS.drafting}</SpinnerChip>
      )}
      {isSlow && (
        <p className="my-3 flex items-center gap-3 text-12 text-ink-3">
          {COPY.slow}
          <Button size="sm" onClick={onStop}>
            {COPY.stop}
          </Button>
        </p>
      )}
      {hasFailed && (
        <ErrorState
          title={SCRIPTS.failedTitle}
          message={error}
          code={errorCode}
          retryLabel={SCRIPTS.retry}
          onRetry={onRetry}
          className={written ? 'mb-2' : 'mt-4'}
        />
      )}
      {written && !isWriting && (
        <>
          <ol>
            {rows.map((script) => (
              <ScriptRow
                key={script.key}
                script={script}
                length={draft.length}
                open={script.key === open}
                busy={isLoading}
                onToggle={() => onToggle(script.key)}
                onEdit={(line, value) => onEdit(script.key, line, value)}
                onRedraft={() => onRedraft(script.key)}
              />
            ))}
          </ol>
          {rows.some(({ drafted }) => drafted) && (
            <div className="mt-1 flex items-center gap-2 pt-3 text-12 text-ink-3 shadow-hairline-t">
              <AiMark tone="purple" />
              <span className="min-w-0 flex-1">{writtenFromLine(draft, hasPhoto)}</span>
              {unedited.length > 0 && (
                <Button size="sm" disabled={isLoading} onClick={() => onWriteAgain(unedited)}>
                  <Icon name="refresh" />
                  {SCRIPTS.written.again}
                </Button>
              )}
            </div>
          )}
        </>
      )}
    </StepCard>
  )
}

function metaOf(
  rows: readonly DraftScriptRow[],
  length: string,
  { isWriting, offers }: { isWriting: boolean; offers: boolean },
): { meta: string; metaTone: MetaTone } {
  if (isWriting) return { meta: SCRIPTS.written.writing, metaTone: 'purple' }
  if (offers) return { meta: SCRIPTS.written.meta, metaTone: 'default' }
  const { text, isOver } = scriptsMeta(rows, length)
  return { meta: text, metaTone: isOver ? 'amber' : 'default' }
}
