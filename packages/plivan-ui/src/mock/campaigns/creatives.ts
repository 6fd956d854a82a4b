import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { creativeOfRender } from '../../campaigns/publish/list/creative-media.ts'
import type { StoredCreative } from '../../campaigns/state/campaigns-state.ts'
import { useCampaignsStore } from './campaigns-store.ts'

/** Adds a creative at the front, unless the list already contains it. */
export const withCreative = (creatives: readonly StoredCreative[], creative: StoredCreative) =>
  creatives.some(({ id }) => id === creative.id) ? creatives : [creative, ...creatives]

/**
 * Finds a creative by its id, or the one for a Library item, which is added to the account if it is
 * new.
 */
export function resolveCreative(wanted: string | LibraryItem) {
  const id = typeof wanted === 'string' ? wanted : wanted.id
  const held = useCampaignsStore.getState().creatives.find((creative) => creative.id === id)
  if (held || typeof wanted === 'string') return held
  const creative = creativeOfRender(wanted)
  useCampaignsStore.setState(({ creatives }) => ({ creatives: [creative, ...creatives] }))
  return creative
}
