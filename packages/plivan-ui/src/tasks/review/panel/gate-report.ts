import { VARIANT_STEPS } from '@plivan/contract/records/variant.ts'
import { useEffect } from 'react'
import { KEYFRAME_STEP } from '../../../work/constants.ts'
import { type GateView, reviewGateViewed } from '../../../work/reading/chat-events.ts'
import type { PanelCard } from './panel-model.ts'

/**
 * Reports that the operator has seen the results that a run waits for, once for each new version at
 * a gate.
 */
export function useGateReport(chatId: string, cards: readonly PanelCard[]) {
  useEffect(() => {
    const view = gateViewOf(chatId, cards)
    if (view) reviewGateViewed(view)
  }, [chatId, cards])
}

function gateViewOf(chatId: string, cards: readonly PanelCard[]): GateView | null {
  const items = cards
    .filter(({ waits }) => waits)
    .map(({ variant }) => variant)
    .filter(({ status }) => status === 'pending' || status === 'failed')
  const pending = items.filter(({ status }) => status === 'pending')
  const first = pending[0] ?? items[0]
  if (!first) return null
  return {
    ticketId: chatId,
    step: VARIANT_STEPS.find((step) => step === first.step),
    media: first.media,
    isKeyFrames: items.every(({ step }) => step === KEYFRAME_STEP),
    pendingCount: pending.length,
    failedCount: items.length - pending.length,
    version: Math.max(...items.map(({ version }) => version)),
  }
}
