import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { creativeOfRender } from '../../campaigns/publish/list/creative-media.ts'
import type { StoredCreative } from '../../campaigns/state/campaigns-state.ts'
import { useCampaignsStore } from './campaigns-store.ts'

/** Adds a creative in front of the others, unless it is already there. */
export const withCreative = (creatives: readonly StoredCreative[], creative: StoredCreative) =>
  creatives.some(({ id }) => id === creative.id) ? creatives : [creative, ...creatives]

/**
 * The creative with an id, or one for an item of the Library, which is added to the account if it
 * is new.
 */
export function resolveCreative(wanted: string | LibraryItem) {
  const id = typeof wanted === 'string' ? wanted : wanted.id
  const held = useCampaignsStore.getState().creatives.find((creative) => creative.id === id)
  if (held || typeof wanted === 'string') return held
  const creative = creativeOfRender(wanted)
  useCampaignsStore.setState(({ creatives }) => ({ creatives: [creative, ...creatives] }))
  return creative
}
