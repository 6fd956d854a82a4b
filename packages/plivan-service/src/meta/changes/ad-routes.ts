import { setTimeout as delay } from 'node:timers/promises'
import {
  CopyAdSchema,
  DeleteAdsSchema,
  type MetaAdMade,
  type PublishAd,
  PublishAdSchema,
} from '@plivan/contract/records/meta-write.ts'
import { expectLivePlan } from '../../billing/live-plan.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { isDelivering } from '../account/play-account.ts'
import type { Approvals } from '../approvals/approvals.ts'
import { openForChange, record, refusedByMeta } from './change-account.ts'
import { newAppeal, newCreative } from './new-creative.ts'
import { reasonToRefuse } from './publish-rules.ts'
import { shopSitesOf } from './shop-sites.ts'
import type { Tricks } from './tricks.ts'

/** How long an upload to Meta takes. */
const TAKES_MS = { video: 1200, image: 300 }
/** How long Meta processes a video that was just made or uploaded. */
const READING_MS = 30_000
const STILL_READ = 'Meta is still reading this video. Try again in half a minute'

/** The routes that publish, copy and delete ads. */
export function adRoutes(
  service: Service,
  { expectApproval }: Approvals,
  tricks: Tricks,
): ServiceModule['routes'] {
  const { store, media, secrets, now } = service

  const done = (adId: string, creativeId: string): MetaAdMade => ({
    ok: true,
    dryRun: false,
    adId,
    creativeId,
  })
  const rehearsed = { ok: true, dryRun: true }

  /** The video is uploaded to Meta before the ad is created, and stays there if that is refused. */
  function keptVideo({ media: kind, url }: PublishAd) {
    return kind === 'video' ? { videoId: secrets.token(`video ${url}`) } : {}
  }

  const isFresh = ({ media: kind, url }: PublishAd) =>
    store
      .all('libraryItems')
      .some(
        (item) =>
          kind === 'video' && item.url === url && now() - Date.parse(item.createdAt) < READING_MS,
      )

  function expectVideo(wanted: PublishAd) {
    const kept = keptVideo(wanted)
    if (wanted.videoId && wanted.videoId !== kept.videoId) {
      refusedByMeta('Meta no longer has this video.', { field: 'video_id' })
    }
    const reason = tricks.take('video') ?? (isFresh(wanted) ? STILL_READ : undefined)
    if (reason) refusedByMeta(reason, { ...kept, retryable: true, cause: 'video_processing' })
  }

  return {
    async 'POST /api/meta/ads'(call) {
      const { adAccount, pageId, adSets } = openForChange(service, call)
      expectLivePlan(call.organization, now())
      const wanted = call.body(PublishAdSchema)
      const { adsetId, name } = wanted
      if (!adSets.has(adsetId)) refusedByMeta('Meta does not know this ad set any more.')
      const reason = tricks.take('publish') ?? reasonToRefuse(wanted, shopSitesOf(store, call))
      if (reason) refusedByMeta(reason, { ...keptVideo(wanted), retryable: false, metaCode: 100 })

      const { videoId: _, ...request } = wanted
      const approval = expectApproval(call, { rule: 'publish', request, subjectId: adsetId })
      expectVideo(wanted)
      if (call.organization.metaDryRun) return rehearsed

      await delay(TAKES_MS[wanted.media])
      return store.commit((change) => {
        const creative = newCreative(media, wanted, {
          id: change.newId('creative'),
          pageId: wanted.pageId ?? pageId,
        })
        const id = change.newId('ad')
        const appeal = newAppeal(service, call.organization.id, creative, adAccount.currency)
        const ad = { id, adsetId, name, creative, appeal }
        record(change, adAccount.id, { kind: 'ad', ad })
        if (approval) change.remove('heldChanges', approval)
        return done(id, creative.id)
      })
    },

    'POST /api/meta/ads/:id/copy'(call) {
      const { adAccount, ads, adSets } = openForChange(service, call)
      const { adsetId } = call.body(CopyAdSchema)
      const original = ads.get(call.param('id'))
      if (!original) return refusedByMeta('Meta does not know this ad any more.')
      if (!adSets.has(adsetId)) refusedByMeta('Meta does not know this ad set any more.')
      if (call.organization.metaDryRun) return rehearsed
      const { name, creative, appeal } = original
      return store.commit((change) => {
        const ad = { id: change.newId('ad'), adsetId, name: `${name} - Copy`, creative, appeal }
        record(change, adAccount.id, { kind: 'ad', ad })
        return done(ad.id, creative.id)
      })
    },

    'DELETE /api/meta/ads'(call) {
      const account = openForChange(service, call)
      const { ids } = call.body(DeleteAdsSchema)
      const found = ids.flatMap((id) => account.ads.get(id) ?? [])
      const activeIds = found.filter((ad) => isDelivering(account, ad)).map(({ id }) => id)
      if (activeIds.length > 0) {
        refusedByMeta('Ads that still run cannot be deleted. Pause them first.', { activeIds })
      }
      if (call.organization.metaDryRun) return { ...rehearsed, deletedIds: [] }
      const deletedIds = found.map(({ id }) => id)
      if (deletedIds.length > 0) {
        const event = { kind: 'delete', ids: deletedIds } as const
        store.commit((change) => record(change, account.adAccount.id, event))
      }
      return { ok: true, dryRun: false, deletedIds }
    },
  }
}
