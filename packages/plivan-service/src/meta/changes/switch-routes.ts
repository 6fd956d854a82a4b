import {
  type MetaStatusResults,
  SetMetaStatusesSchema,
  SetMetaStatusSchema,
} from '@plivan/contract/records/meta-write.ts'
import { z } from 'zod'
import type { Service, ServiceModule } from '../../module.ts'
import { openForChange, record, refusedByMeta } from './change-account.ts'
import { reasonNotToRun } from './publish-rules.ts'
import type { Tricks } from './tricks.ts'

const RequestSchema = z.union([SetMetaStatusesSchema, SetMetaStatusSchema])

/**
 * The route that turns campaigns, ad sets and ads on and off, either a single one or several, each
 * of which Meta may refuse.
 */
export function switchRoutes(service: Service, tricks: Tricks): ServiceModule['routes'] {
  return {
    'POST /api/meta/status'(call) {
      const { adAccount, campaigns, adSets, ads } = openForChange(service, call)
      const request = call.body(RequestSchema)
      const on = request.status === 'active'

      function refusalOf(id: string) {
        const ad = ads.get(id)
        if (!ad && !adSets.has(id) && !campaigns.has(id)) return 'Meta does not know it any more'
        if (!ad || ad.on === on) return undefined
        if (!on) return tricks.take('pause')
        return tricks.take('turn-on') ?? reasonNotToRun(ad.creative.headline)
      }

      const asked = 'ids' in request ? request.ids : [request.id]
      const results = asked.map((id): MetaStatusResults['results'][number] => {
        const error = refusalOf(id)
        return { id, ok: !error, error: error ?? null }
      })
      const ids = results.filter(({ ok }) => ok).map(({ id }) => id)
      const dryRun = call.organization.metaDryRun
      if (ids.length > 0 && !dryRun) {
        service.store.commit((change) => record(change, adAccount.id, { kind: 'switch', ids, on }))
      }
      if ('ids' in request) return { results, dryRun }
      const [refusal] = results.flatMap(({ error }) => error ?? [])
      return refusal ? refusedByMeta(`${refusal}.`) : { ok: true, dryRun }
    },
  }
}
