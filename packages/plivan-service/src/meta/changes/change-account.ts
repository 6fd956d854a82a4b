import { refuse } from '../../http/refuse.ts'
import type { Call, Service } from '../../module.ts'
import type { Change } from '../../store/store.ts'
import type { AccountEvent } from '../account/account-change.ts'
import { accountNow } from '../account/account-now.ts'
import { expectLink } from '../connection/access.ts'
import { adAccountOf, CHANGE_ADS } from '../connection/meta-link.ts'

/** Returns the current state of the ad account that a call wants to change. */
export function openForChange(service: Service, call: Call) {
  const link = expectLink(service, call)
  if (link.missingPermissions.includes(CHANGE_ADS)) {
    refuse(
      'FORBIDDEN',
      'We may read your ads, but not change them. Connect Meta again to allow it.',
    )
  }
  const adAccount = adAccountOf(link)
  return { adAccount, pageId: link.pageId, ...accountNow(service.store, adAccount) }
}

/** Adds an event to the history of an ad account. */
export const record = (change: Change, accountId: string, event: AccountEvent) =>
  change.put('accountChanges', { id: change.newId('change'), accountId, event })

/** Refuses a call for a reason given by Meta. */
export const refusedByMeta = (reason: string, details = {}): never =>
  refuse('UPSTREAM_REJECTED', reason, details)
