import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { creativeOfRender } from '../../campaigns/publish/list/creative-media.ts'
import type { RowWords } from '../../campaigns/publish/list/list-changes.ts'
import { createQueueing } from '../../campaigns/publish/list/queue-creatives.ts'
import { creativeKindOf, titleOf } from '../../campaigns/publish/list/uploads.ts'
import { PUBLISH_COPY } from '../../campaigns/publish/publish-copy.ts'
import { prefillFor, textWithLink } from '../../campaigns/rows/publish-words.ts'
import type { AdSetView } from '../../campaigns/state/campaigns-data.ts'
import type { PendingEntry, StoredCreative } from '../../campaigns/state/campaigns-state.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { defaultAdCopy } from '../shop/ad-copy.ts'
import { adSetById, campaignById, groupOfCampaign, useCampaignsStore } from './campaigns-store.ts'
import { resolveCreative, withCreative } from './creatives.ts'
import { nextNumber, undoWith } from './made-here.ts'
import { shownAccount } from './shown-account.ts'

const { getState, setState } = useCampaignsStore

type Place = Pick<AdSetView, 'id' | 'campaignId'>

/** The initial texts of a new ad: those of the ad set's best running ad, or else the product's. */
export function newAdWords(adSet: Place) {
  const account = getState()
  const { headline, text, link: found } = prefillFor(shownAccount(account), adSet)
  const usual = defaultAdCopy(groupOfCampaign(account, adSet.campaignId)?.productId)
  const link = found || (campaignById(account, adSet.campaignId)?.link ?? '')
  return {
    headline: headline || usual.headline,
    text: text || textWithLink(usual.text, link),
    link,
  }
}

function addRows(adSet: Place, added: readonly StoredCreative[]) {
  if (added.length === 0) return []
  const words = newAdWords(adSet)
  const rows = added.map(({ id, title }): PendingEntry => ({
    id: `pd-${nextNumber('pending')}`,
    adsetId: adSet.id,
    creativeId: id,
    name: title,
    ...words,
  }))
  setState(({ pending, creatives }) => ({
    pending: [...rows, ...pending],
    creatives: added.reduce(withCreative, creatives),
  }))
  return rows
}

/** Adds a creative to the publish list, even if the list already contains it. */
export function addPending(adSetId: string, wanted: string | LibraryItem) {
  const adSet = adSetById(getState(), adSetId)
  const creative = adSet && resolveCreative(wanted)
  return creative ? (addRows(adSet, [creative])[0] ?? null) : null
}

/** Adds several creatives to the publish list, in the given order. */
export function pickCreatives(
  adSetId: string,
  wanted: readonly (string | LibraryItem)[],
): ActionResult {
  const adSet = adSetById(getState(), adSetId)
  const found = adSet ? wanted.flatMap((one) => resolveCreative(one) ?? []) : []
  if (!adSet || found.length === 0) return NOTHING
  addRows(adSet, found)
  return { ok: true, message: PUBLISH_COPY.queued.many(found.length, adSet.name) }
}

export const pendingOf = (adSetId: string) =>
  getState().pending.filter(({ adsetId }) => adsetId === adSetId)

export const { queueCreative, queueCreatives } = createQueueing({
  load: async () => shownAccount(getState()),
  pendingOf,
  addPending: async (_, adSet, items) => void addRows(adSet, items.map(creativeOfRender)),
  renewListed: async () => [],
})

export const updatePending = (rowId: string, field: keyof RowWords, value: string) =>
  setState(({ pending }) => ({
    pending: pending.map((row) => (row.id === rowId ? { ...row, [field]: value } : row)),
  }))

export function removePending(rowId: string): ActionResult {
  const { pending: before } = getState()
  const at = before.findIndex(({ id }) => id === rowId)
  const row = before[at]
  if (!row) return NOTHING
  setState({ pending: before.toSpliced(at, 1) })
  return {
    ok: true,
    message: PUBLISH_COPY.card.removed(row.name),
    undo: undoWith(() => setState(({ pending }) => ({ pending: pending.toSpliced(at, 0, row) }))),
  }
}

/** The object URLs of uploaded files, which are only stored in this window. */
const addresses: string[] = []
onSignOut(() => {
  for (const address of addresses.splice(0)) URL.revokeObjectURL(address)
})

/** Adds a file from this computer to the publish list. */
export function uploadFile(adSetId: string, file: File): ActionResult {
  const kind = creativeKindOf(file)
  const adSet = adSetById(getState(), adSetId)
  if (!kind || !adSet) return NOTHING
  const url = URL.createObjectURL(file)
  addresses.push(url)
  addRows(adSet, [
    {
      id: `u-${nextNumber('upload')}`,
      title: titleOf(file.name),
      art: groupOfCampaign(getState(), adSet.campaignId)?.art ?? 'plivan',
      kind,
      status: 'ready',
      media: { kind, src: kind === 'image' ? url : null, url },
    },
  ])
  return { ok: true }
}
