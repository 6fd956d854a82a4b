import { loadProposals, proposalsSource } from '../execution/proposals.ts'
import { loadSlots, slotSources } from '../execution/slots.ts'
import { openSuggestions } from '../execution/suggestions-adapter.ts'

/** What the ads need, for the alarms of Home. Copies are left out: nobody could act on them there. */
export const suggestionsToActOn = () =>
  openSuggestions().filter(({ change }) => change.kind !== 'copy')

/** The stores that this changes with. */
export const suggestionSources = [proposalsSource, ...slotSources]

export const loadSuggestions = () => Promise.all([loadProposals(), loadSlots()])
