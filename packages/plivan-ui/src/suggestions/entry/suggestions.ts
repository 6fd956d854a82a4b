import { useMemo } from 'react'
import { registerAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { createRealSuggestionsAdapter } from '../execution/suggestions-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    suggestions: Omit<ReturnType<typeof createRealSuggestionsAdapter>, 'reset'>
  }
}
registerAdapter('suggestions', createRealSuggestionsAdapter)

/** The actions on suggestions, such as `suggestions().runPending(id)`. */
export const suggestions = () => getAdapters().suggestions

/** The proposals for the ads, and what the shop's members have done about them. */
export function useSuggestions() {
  const adapter = useAdapter('suggestions')
  const snapshot = useAdapterSnapshot(adapter)
  return useMemo(() => ({ ...snapshot, adapter }), [snapshot, adapter])
}
