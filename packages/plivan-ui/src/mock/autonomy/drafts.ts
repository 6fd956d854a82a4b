import { todayIso } from '../../suggestions/marks/days.ts'
import type { DoneBy, DraftedRecord } from '../../suggestions/marks/done-log.ts'
import { SUGGESTIONS_COPY } from '../../suggestions/suggestions-copy.ts'
import { mockCampaignGroups } from '../shop/groups.ts'
import type { MockDailyItem } from './daily-items.ts'
import { countOf, productOf } from './daily-words.ts'

type CreativePick = Extract<MockDailyItem, { kind: 'video' | 'image' }>

/** Not reset on sign-out, so that no two drafts share an id. */
let made = 0

/** The drafts that a pick of the day creates for a product, newest first. */
export function draftCreatives(
  { id: from, kind, productId, why }: CreativePick,
  by: DoneBy = 'you',
): DraftedRecord[] {
  const name = productOf(productId)?.name ?? ''
  const art = mockCampaignGroups.find((group) => group.productId === productId)?.art ?? 'pet'
  const look =
    kind === 'video'
      ? { scene: 'Valentine’s', theme: 'Valentine’s', ratio: '9:16', dur: '0:15' }
      : { scene: 'hands holding it', theme: 'Trend', ratio: '1:1', dur: '' }
  const { scene, ...shape } = look
  return Array.from({ length: countOf(kind) }, (_, at): DraftedRecord => {
    made += 1
    return {
      id: `g-${made}`,
      from,
      kind,
      art,
      title: `${name} · ${scene} · ${at + 1}`,
      ...shape,
      when: SUGGESTIONS_COPY.log.justNow,
      day: todayIso(),
      product: productId,
      productName: name,
      number: made,
      revision: 1,
      by,
      why,
    }
  }).toReversed()
}
