import type { FlowAdRun } from '@plivan/contract/records/flow.ts'
import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import { countryOf } from '../meta/account/meta-world.ts'
import type { Approvals } from '../meta/approvals/approvals.ts'
import { openForChange, record, refusedByMeta } from '../meta/changes/change-account.ts'
import { newAppeal, newCreative } from '../meta/changes/new-creative.ts'
import type { Call, Control, Service } from '../module.ts'
import { openFlowBooks, RANGE_DAYS } from './flow-books.ts'
import { answerOf, changed, type FlowRecord } from './stored-flow.ts'

const DAY_MS = 24 * 60 * 60_000
const SHOP_LINK = 'https://fernandember.example/'

/** The Meta audiences: the event that people triggered on the website, and within how many days. */
const AUDIENCES = {
  visitors: { name: 'Looked at a product, 30 days', event: 'product_viewed', days: RANGE_DAYS },
  cart: { name: 'Put something in the cart, 7 days', event: 'cart_changed', days: 7 },
  buyers: { name: 'Bought in the last 30 days', event: 'order_paid', days: RANGE_DAYS },
} as const
type AudienceKey = keyof typeof AUDIENCES
const KEYS: AudienceKey[] = ['visitors', 'cart', 'buyers']

/** Creates a flow's audiences, ad set and ad at Meta. Anything that already exists is reused. */
export function createFlowRuns(service: Service, { expectApproval }: Approvals) {
  const { store, media, now } = service
  let refusesNext = false

  const control: Control = {
    about: 'Meta refuses the next run of a flow’s ads until its terms for audiences are accepted',
    run: () => {
      refusesNext = true
    },
  }

  function run(call: Call, flow: FlowRecord): FlowAdRun {
    const { dryRun: asked } = call.body(z.object({ dryRun: z.boolean().default(false) }))
    const { adAccount, pageId, campaigns, adSets, ads: atMeta } = openForChange(service, call)
    const { ads } = flow
    const campaign = campaigns.get(ads?.campaignId ?? '')
    if (!ads?.creative || !ads.dailyBudget) {
      return refuse('VALIDATION', 'Pick a creative and a budget first.')
    }
    if (!campaign) return refusedByMeta('Meta does not know this campaign any more.')
    if (ads.adsetId && !adSets.has(ads.adsetId)) {
      return refusedByMeta('Meta does not know this flow’s ad set any more.')
    }
    const dryRun = asked || call.organization.metaDryRun
    const request = { ...ads, lastRunAt: null, lastError: null }
    const approval = dryRun
      ? undefined
      : expectApproval(call, { rule: 'flow', request, subjectId: flow.id })

    const at = new Date(now()).toISOString()
    if (dryRun) {
      const rehearsed = changed(flow, { ads: { lastRunAt: at, lastRunDry: true } }, at)
      const stored = store.commit((change) => change.put('flows', rehearsed))
      return { flow: answerOf(stored), notes: ['Nothing was made at Meta.'], dryRun }
    }
    if (refusesNext) {
      refusesNext = false
      const lastError = 'Accept Meta’s terms for customer audiences first.'
      store.commit((change) => change.put('flows', changed(flow, { ads: { lastError } }, at)))
      refusedByMeta(lastError, {
        step: 'visitors',
        kept: KEYS.filter((key) => ads.audiences[key]),
        termsUrl: 'https://business.facebook.com/ads/manage/customaudiences/tos/',
      })
    }

    const { creative, dailyBudget } = ads
    return store.commit((change) => {
      const notes: string[] = []
      const made = KEYS.filter((key) => !ads.audiences[key]).map((key) => {
        notes.push(`Made the audience “${AUDIENCES[key].name}”.`)
        return [key, audienceOf(service, call, key, change.newId('audience'))] as const
      })
      const ids = Object.fromEntries(made.map(([key, { id }]) => [key, id]))

      const adsetId = ads.adsetId ?? change.newId('adset')
      if (!ads.adsetId) {
        const targeting = {
          countries: [countryOf(adAccount)],
          ageMin: 18,
          ageMax: 65,
          interests: [],
          customAudiences: [AUDIENCES.visitors.name, AUDIENCES.cart.name],
          advantageAudience: false,
          publisherPlatforms: ['facebook', 'instagram'],
          positions: [],
        }
        const cents = campaign.dailyBudget === null ? Math.round(dailyBudget * 100) : null
        const adSet = { id: adsetId, campaignId: campaign.id, name: flow.name }
        record(change, adAccount.id, {
          kind: 'ad-set',
          adSet: { ...adSet, dailyBudget: cents, targeting },
        })
        notes.push(`Made the ad set “${flow.name}”.`)
      }
      // Replaces an ad that was deleted at Meta with another ad of the ad set, or with a new one.
      const inSet = [...atMeta.values()].filter((ad) => ad.adsetId === adsetId)
      const present = inSet.find(({ id }) => id === ads.adId) ?? inSet[0]
      const adId = present?.id ?? change.newId('ad')
      if (!present) {
        const wanted = {
          adsetId,
          name: creative.title || flow.name,
          link: SHOP_LINK,
          media: creative.media,
          url: creative.url,
          headline: creative.title,
          ...(creative.posterUrl && { posterUrl: creative.posterUrl }),
        }
        const shown = newCreative(media, wanted, { id: change.newId('creative'), pageId })
        const appeal = newAppeal(service, call.organization.id, shown, adAccount.currency)
        const ad = { id: adId, adsetId, name: wanted.name, creative: shown, appeal }
        record(change, adAccount.id, { kind: 'ad', ad })
        notes.push(`Made the ad “${wanted.name}”.`)
      }
      record(change, adAccount.id, { kind: 'switch', ids: [adsetId, adId], on: true })
      if (approval) change.remove('heldChanges', approval)

      const next = changed(
        { ...flow, madeAudiences: [...flow.madeAudiences, ...made.map(([, one]) => one)] },
        {
          status: 'live',
          ads: {
            adsetId,
            adId,
            audiences: { ...ads.audiences, ...ids },
            lastRunAt: at,
            lastRunDry: false,
            lastError: null,
          },
        },
        at,
      )
      return { flow: answerOf(change.put('flows', next)), notes, dryRun }
    })
  }

  return { run, control }
}

/** Meta recognises most, but not all, of the people who triggered the event. */
function audienceOf(service: Service, call: Call, key: AudienceKey, id: string): MetaAudience {
  const { name, event, days } = AUDIENCES[key]
  const at = service.now()
  const found =
    0.8 * openFlowBooks(service, call).countPeople(event, { from: at - days * DAY_MS, to: at })
  const size = { sizeLower: roundTo(found * 0.9, 100), sizeUpper: roundTo(found * 1.1, 100) }
  return { id, name, kind: 'website', ...size, usable: true }
}

const roundTo = (value: number, step: number) => Math.max(Math.round(value / step) * step, step)
