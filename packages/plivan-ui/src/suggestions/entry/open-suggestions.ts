import { loadProposals, proposalsSource } from '../execution/proposals.ts'
import { loadSlots, slotSources, storedDoneLogNow } from '../execution/slots.ts'
import { openSuggestions } from '../execution/suggestions-adapter.ts'

/**
 * Today's open proposals for the alarms on Home. Excludes copies of ads, which cannot be made
 * there.
 */
export function suggestionsToActOn() {
  const { later } = storedDoneLogNow()
  return openSuggestions().filter(({ id, change }) => change.kind !== 'copy' && !later[id])
}

/** The stores that `suggestionsToActOn` depends on. */
export const suggestionSources = [proposalsSource, ...slotSources]

export const loadSuggestions = () => Promise.all([loadProposals(), loadSlots()])
