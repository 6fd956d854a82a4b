import { useMemo } from 'react'
import { useCampaigns } from '../../campaigns/entry/campaigns.ts'
import { registerAdapter } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import {
  AUTONOMY_LEVELS,
  autonomyFamilies,
  autonomyModeFor,
  type AutonomySubject,
  pickRulesText,
} from '../engine/levels.ts'
import { createRealAutonomyAdapter } from '../execution/autonomy-adapter.ts'
import { followUps } from '../execution/follow-ups.ts'
import { thresholdsNow } from '../execution/proposals.ts'
import './approvals.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    autonomy: Omit<ReturnType<typeof createRealAutonomyAdapter>, 'reset'>
  }
}
registerAdapter('autonomy', () =>
  createRealAutonomyAdapter(FEATURE_LATER.retargeting ? { flows: followUps() } : {}),
)

export type Autonomy = ReturnType<typeof useAutonomy>

/** The day's picks, what was done about them, and the autonomy levels. */
export function useAutonomy() {
  const adapter = useAdapter('autonomy')
  const snapshot = useAdapterSnapshot(adapter)
  const currency = useCampaigns().data?.currency
  return useMemo(() => {
    const item = (id: string) => snapshot.daily.find((one) => one.id === id)
    const thresholds = thresholdsNow()
    return {
      ...snapshot,
      adapter,
      families: autonomyFamilies(currency, thresholds),
      levelOptions: AUTONOMY_LEVELS,
      /** Explains in words how the picks are chosen. */
      rules: pickRulesText(currency, thresholds),
      modeFor: (subject: AutonomySubject) => autonomyModeFor(snapshot.levels, subject),
      item,
      receipt: (id: string) => item(id)?.receipt ?? null,
      willDo: (id: string) => item(id)?.willDo ?? null,
      doneText: (id: string) => item(id)?.doneText ?? null,
    }
  }, [snapshot, adapter, currency])
}
