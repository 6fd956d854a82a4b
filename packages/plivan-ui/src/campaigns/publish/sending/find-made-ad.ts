import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { MINUTE } from '../../../lib/times.ts'
import type { PublishedAd } from '../../state/publish-batches.ts'

/** The maximum difference between the clocks of the server and of Meta. */
const CLOCKS_DIFFER_MS = 10 * MINUTE

/** Searches the account for an ad whose request was never answered. */
export const findMadeAd = (
  { ads }: MetaTree,
  adSetId: string,
  { name, at }: Pick<PublishedAd, 'name' | 'at'>,
  known: ReadonlySet<string>,
) =>
  ads.find(
    (ad) =>
      ad.adsetId === adSetId &&
      ad.name === name &&
      !known.has(ad.id) &&
      Date.parse(ad.createdTime ?? '') > Date.parse(at) - CLOCKS_DIFFER_MS,
  )
