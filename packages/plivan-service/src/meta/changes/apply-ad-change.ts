import type { AdChange } from '@plivan/contract/records/ad-change.ts'
import type { Service } from '../../module.ts'
import type { Change } from '../../store/store.ts'
import type { AccountEvent } from '../account/account-change.ts'
import { accountNow } from '../account/account-now.ts'
import type { PlayedAccount } from '../account/play-account.ts'
import { moneyIn } from '../answers/figures-in-words.ts'
import { adAccountOf, CHANGE_ADS, hasLostAccess } from '../connection/meta-link.ts'
import { record } from './change-account.ts'
import { reasonNotToRun } from './publish-rules.ts'

type Outcome = { done: string } | { refusal: string }
type Planned = { events: AccountEvent[]; done: string } | { refusal: string }

const GONE = { refusal: 'Meta does not know it any more.' }

/** Applies the change that a ticket requests, unless Meta refuses it. */
export function applyAdChange(
  { store, now }: Service,
  change: Change,
  organizationId: string,
  asked: AdChange,
): Outcome {
  const link = store.get('metaLinks', organizationId)
  if (!link || hasLostAccess(link, now()) || link.missingPermissions.includes(CHANGE_ADS)) {
    return { refusal: 'Meta does not let us change your ads. Connect Meta again to allow it.' }
  }
  const adAccount = adAccountOf(link)
  const money = moneyIn(adAccount.currency)
  const planned = plan(asked, accountNow(store, adAccount), money, () => change.newId('ad'))
  if ('refusal' in planned) return planned
  for (const event of planned.events) record(change, adAccount.id, event)
  return { done: planned.done }
}

function plan(
  asked: AdChange,
  account: PlayedAccount,
  money: (amount: number) => string,
  newId: () => string,
): Planned {
  const { campaigns, adSets, ads } = account
  const id = asked.adId ?? asked.adsetId ?? asked.campaignId ?? ''
  const named = campaigns.get(id) ?? adSets.get(id) ?? ads.get(id)
  const holder = campaigns.get(id) ?? adSets.get(id)
  const ad = ads.get(id)
  switch (asked.action) {
    case 'pause':
    case 'resume': {
      const on = asked.action === 'resume'
      const reason = on && ad && reasonNotToRun(ad.creative.headline)
      if (!named) return GONE
      if (reason) return { refusal: `${reason}.` }
      const done = `“${named.name}” is ${on ? 'on' : 'paused'} now.`
      return { events: [{ kind: 'switch', ids: [id], on }], done }
    }
    case 'budget': {
      if (!holder) return GONE
      if (holder.dailyBudget === null) return { refusal: 'There is no daily budget here.' }
      const dailyBudget = Math.round((asked.dailyBudget ?? 0) * 100)
      return {
        events: [{ kind: 'budget', holderId: id, dailyBudget }],
        done: `“${holder.name}” may spend ${money(asked.dailyBudget ?? 0)} a day now.`,
      }
    }
    case 'duplicate': {
      const original = ads.get(asked.adId ?? '')
      const adsetId = asked.adsetId ?? original?.adsetId
      if (!original || !adsetId || !adSets.has(adsetId)) return GONE
      const name = asked.name ?? `${original.name} - Copy`
      const { creative, appeal } = original
      const copy = { id: newId(), adsetId, name, creative, appeal }
      return {
        events: [
          { kind: 'ad', ad: copy },
          { kind: 'switch', ids: [copy.id], on: true },
        ],
        done: `“${name}” is there, and runs.`,
      }
    }
    case 'publish':
      return { refusal: 'The demo shop publishes ads from its Library only.' }
  }
}
