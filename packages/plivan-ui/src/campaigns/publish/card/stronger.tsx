import type { StrongerRequest } from '@plivan/contract/records/creative.ts'
import { useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

const COPY = PUBLISH_COPY.stronger

export type StrongerState =
  | { phase: 'idle' | 'loading' | 'failed' }
  | { phase: 'ready'; text: string; hooks: readonly string[] }

/** Asks the service for a stronger version of the row's current text. */
export function useStrongerText(row: PendingEntry, product: string | null) {
  const [state, setState] = useState<StrongerState>({ phase: 'idle' })

  async function ask() {
    if (state.phase === 'loading' || !row.text.trim()) return
    setState({ phase: 'loading' })
    try {
      setState({ phase: 'ready', ...(await api.creative.stronger(requestOf(row, product))) })
    } catch {
      setState({ phase: 'failed' })
    }
  }
  return { state, ask, close: () => setState({ phase: 'idle' }) }
}

function requestOf(row: PendingEntry, product: string | null): StrongerRequest {
  const headline = row.headline.trim().slice(0, 300)
  const description = row.description?.trim().slice(0, 300)
  const pageId = row.pageId?.trim() ?? ''
  return {
    text: row.text.trim().slice(0, 2000),
    ...(headline && { headline }),
    ...(description && { description }),
    ...(product && { productName: product.slice(0, 300) }),
    ...(/^\d{1,64}$/.test(pageId) && { pageId }),
  }
}

interface StrongerPanelProps {
  state: StrongerState
  onUse: (text: string) => void
  onHook: (hook: string) => void
  onClose: () => void
}

export function StrongerPanel({ state, onUse, onHook, onClose }: StrongerPanelProps) {
  const { phase } = state
  if (phase === 'idle') return null
  const heads = { loading: COPY.working, failed: COPY.failed, ready: COPY.head }
  return (
    <div
      role="status"
      data-state={phase}
      className="col-span-full animate-fade-in rounded-md bg-glass-1 p-3 text-13"
    >
      <div className="flex items-center gap-1.5 text-12 font-medium text-ink-3">
        {phase === 'loading' ? <Spinner size="sm" /> : <Icon name="sparkle" size={12} />}
        {heads[phase]}
        {phase !== 'loading' && (
          <Button
            size="icon-xs"
            variant="ghost"
            title={COPY.close}
            aria-label={COPY.close}
            onClick={onClose}
            className="-my-1.5 -mr-1.5 ml-auto"
          >
            <Icon name="x" />
          </Button>
        )}
      </div>
      {phase === 'ready' && (
        <>
          <div className="mt-2 flex items-start gap-3">
            <p className="min-w-0 flex-1 whitespace-pre-line">{state.text}</p>
            <Button size="sm" onClick={() => onUse(state.text)}>
              {COPY.use}
            </Button>
          </div>
          {state.hooks.length > 0 && (
            <div className="mt-3 border-t border-line-1 pt-2">
              <p className="text-12 text-ink-3">{COPY.hooks}</p>
              {state.hooks.map((hook) => (
                <div key={hook} className="flex items-center gap-3">
                  <span className="min-w-0 flex-1">{hook}</span>
                  <Button
                    size="sm"
                    variant="ghost"
                    aria-label={COPY.hookFor(hook)}
                    onClick={() => onHook(hook)}
                  >
                    {COPY.hook}
                  </Button>
                </div>
              ))}
            </div>
          )}
        </>
      )}
    </div>
  )
}
