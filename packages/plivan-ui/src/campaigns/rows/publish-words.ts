import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import type { AdSetView, AdView, CampaignsData } from '../state/campaigns-data.ts'
import type { PendingEntry } from '../state/campaigns-state.ts'

const ADDRESS = /https?:\/\/[^\s<>"“”]+/gi
/** Punctuation that belongs to the sentence and not to the address before it. */
const PUNCTUATION = /[.,;:!?)\]}'’…]+$/

/** Replaces all web addresses in a text with the given one, and keeps the punctuation after them. */
export function textWithLink(text: string, link: string) {
  const wanted = link.trim()
  return wanted
    ? text.replace(ADDRESS, (found) =>
        // The new address may itself end with punctuation.
        found.startsWith(wanted) && !found.slice(wanted.length).replace(PUNCTUATION, '')
          ? found
          : wanted + (PUNCTUATION.exec(found)?.[0] ?? ''),
      )
    : text
}

/** Returns the best-selling running ad of an ad set. New ads start with its copy. */
export const bestLiveAd = ({ ads }: CampaignsData, adSet: Pick<AdSetView, 'id'>) =>
  ads
    .filter(({ isOn, adsetId }) => isOn && adsetId === adSet.id)
    .toSorted((a, b) => b.totals.orders - a.totals.orders || b.totals.spend - a.totals.spend)[0]

/** An ad set that the account may not list yet. */
type Place = Pick<AdSetView, 'id' | 'campaignId'>

/** Returns possible links for a new ad, the likeliest first. */
export function linkCandidates(data: CampaignsData, adSet: Place) {
  const campaign = data.campaigns.find(({ id }) => id === adSet.campaignId)
  const group = data.groups.find(({ id }) => id === campaign?.groupId)
  const links = [
    bestLiveAd(data, adSet)?.link,
    group?.link,
    data.ads.find(({ campaignId, link }) => campaignId === adSet.campaignId && link)?.link,
  ]
  return [...new Set(links.flatMap((link) => link?.trim() || []))]
}

/** Returns the initial copy of a new ad, used until its own is written. */
export function prefillFor(data: CampaignsData, adSet: Place) {
  const { headline = '', text = '' }: Partial<AdView> = bestLiveAd(data, adSet) ?? {}
  const [link = ''] = linkCandidates(data, adSet)
  return { headline, text: textWithLink(text, link), link }
}

/**
 * Whether a new ad never got its own copy: its fields are empty, or it has its creative's name and
 * the copy of another ad in the ad set. Paused ads count too, because the ad that was copied may
 * have been paused since.
 */
export const isUnwritten = (
  { adsetId, name, headline, text, link }: Omit<PendingEntry, 'id' | 'creativeId'>,
  { ads }: CampaignsData,
  title: string | undefined,
) =>
  (!headline && !text) ||
  (name === title &&
    ads.some(
      (ad) =>
        ad.adsetId === adsetId && headline === ad.headline && text === textWithLink(ad.text, link),
    ))

/**
 * Explains where new ads get their copy from. Also names the source of their links, unless these
 * lead to the products in the creatives.
 */
export function publishHint(
  data: CampaignsData,
  adSet: AdSetView,
  links: readonly string[],
  writesWords = true,
) {
  const { live, link, words } = CAMPAIGNS_COPY.publishHint[writesWords ? 'written' : 'copied']
  const ad = bestLiveAd(data, adSet)
  if (ad?.link && links.includes(ad.link)) return live(ad.name)
  const address = linkCandidates(data, adSet).find((one) => links.includes(one))
  return address ? link(address) : words
}

interface Target {
  adsetId?: string
  campaignId?: string
}

/**
 * Returns the ad set for a creative: the given one, or else the first one of the campaign or of the
 * account.
 */
export function targetAdSet({ adSets, campaigns }: CampaignsData, { adsetId, campaignId }: Target) {
  const firstOf = (id: string) => adSets.find((adSet) => adSet.campaignId === id)
  return (
    adSets.find(({ id }) => id === adsetId) ??
    (campaignId ? firstOf(campaignId) : undefined) ??
    campaigns.map(({ id }) => firstOf(id)).find(Boolean) ??
    adSets[0]
  )
}

/** Whether the campaign or the ad set is off, so that an ad does not run although it is on. */
export function offAbove({ adSets, campaigns }: CampaignsData, adsetId: string) {
  const adSet = adSets.find(({ id }) => id === adsetId)
  if (!adSet) return { campaign: false, adSet: false }
  const isPaused = campaigns.find(({ id }) => id === adSet.campaignId)?.status === 'paused'
  return { campaign: isPaused, adSet: !adSet.isOn || (!adSet.delivers && !isPaused) }
}
