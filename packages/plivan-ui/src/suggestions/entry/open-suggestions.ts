import { loadProposals, proposalsSource } from '../execution/proposals.ts'
import { loadSlots, slotSources, storedDoneLogNow } from '../execution/slots.ts'
import { openSuggestions } from '../execution/suggestions-adapter.ts'

/** What the ads need today, for the alarms of Home. Copies are left out: nobody could act on them there. */
export function suggestionsToActOn() {
  const { later } = storedDoneLogNow()
  return openSuggestions().filter(({ id, change }) => change.kind !== 'copy' && !later[id])
}

/** The stores that this changes with. */
export const suggestionSources = [proposalsSource, ...slotSources]

export const loadSuggestions = () => Promise.all([loadProposals(), loadSlots()])
