import type { RenamedAds } from '@plivan/contract/records/library.ts'
import { expectItem, nameOf } from '../../library/stored-item.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { filmWithMusic } from '../../tickets/music.ts'
import { accountNow } from '../account/account-now.ts'
import { adAccountOf, CHANGE_ADS, hasLostAccess } from '../connection/meta-link.ts'
import { record } from './change-account.ts'

/** Renames the ads that show a Library item to the item's name. */
export const renameRoute = ({ store, now, files }: Service): ServiceModule['routes'] => ({
  'POST /api/library/assets/:id/rename-ads'(call): RenamedAds {
    const item = expectItem(store, call, call.param('id'))
    const link = store.get('metaLinks', call.organization.id)
    if (!link) return { failed: 0 }
    // The music of the item's film may have been turned on or off since the ad was made, so the
    // versions with music are compared.
    const filmAt = (url: string) => filmWithMusic(files, url, true) ?? url
    const films = [item, ...item.versions].map(({ url }) => filmAt(url))
    const adAccount = adAccountOf(link)
    const ids = [...accountNow(store, adAccount).ads.values()]
      .filter(({ creative }) => films.includes(filmAt(creative.url)))
      .map(({ id }) => id)
    if (ids.length === 0) return { failed: 0 }
    if (hasLostAccess(link, now()) || link.missingPermissions.includes(CHANGE_ADS)) {
      return { failed: ids.length, reason: 'Meta does not let us change your ads.' }
    }
    const event = { kind: 'rename', ids, name: nameOf(item) } as const
    store.commit((change) => void record(change, adAccount.id, event))
    return { failed: 0 }
  },
})
