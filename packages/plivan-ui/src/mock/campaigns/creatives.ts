import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { creativeOfRender } from '../../campaigns/publish/list/creative-media.ts'
import type { StoredCreative } from '../../campaigns/state/campaigns-state.ts'
import { useCampaignsStore } from './campaigns-store.ts'

/** Puts a creative in front of the others, unless it is one of them. */
export const withCreative = (creatives: readonly StoredCreative[], creative: StoredCreative) =>
  creatives.some(({ id }) => id === creative.id) ? creatives : [creative, ...creatives]

/** The creative of an id, or an item of the Library, which the account then knows too. */
export function resolveCreative(wanted: string | LibraryItem) {
  const id = typeof wanted === 'string' ? wanted : wanted.id
  const held = useCampaignsStore.getState().creatives.find((creative) => creative.id === id)
  if (held || typeof wanted === 'string') return held
  const creative = creativeOfRender(wanted)
  useCampaignsStore.setState(({ creatives }) => ({ creatives: [creative, ...creatives] }))
  return creative
}
