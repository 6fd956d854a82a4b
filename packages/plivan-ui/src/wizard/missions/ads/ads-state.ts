import type { MetaPlacements, ReachEstimateRequest } from '@plivan/contract/records/meta-write.ts'
import { parseBudget } from '../../../campaigns/entry/budget.ts'
import { usdShort } from '../../../lib/figures.ts'
import type { AdsCard } from '../../entry/missions.ts'
import type { MissionCreative } from '../frame/mission-creatives.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.ads

/** Lets Meta choose the places. Cannot be combined with other places. */
const AD_AUTO_PLACE = 'auto'
export const AD_PLACES = [AD_AUTO_PLACE, 'reels', 'stories', 'feed'] as const
type AdPlace = (typeof AD_PLACES)[number]

/** Meta's names for the places, on Facebook and on Instagram. */
const POSITIONS: Record<Exclude<AdPlace, typeof AD_AUTO_PLACE>, readonly string[]> = {
  reels: ['facebook_reels', 'reels'],
  stories: ['story'],
  feed: ['feed', 'stream'],
}

/** The choices made in the mission. */
export interface AdsState {
  /** If undefined, the mission uses the creative that suits its task. */
  creativeId?: string
  /** The daily budget as the operator typed it. */
  budget: string
  places: readonly string[]
  /** If undefined, Meta chooses who sees the ad. */
  audienceId?: string
}

export const OPENING_ADS: AdsState = { budget: '20', places: [AD_AUTO_PLACE] }

const isPlace = (value: string): value is AdPlace => AD_PLACES.some((place) => place === value)

/** Toggles a place. The automatic one cannot be combined with the others. */
export function togglePlace<State extends Pick<AdsState, 'places'>>(state: State, place: string) {
  const { places } = state
  if (!isPlace(place)) {
    const known = places.filter(isPlace)
    return known.length === places.length ? state : { ...state, places: known }
  }
  if (places.includes(place)) return { ...state, places: places.filter((one) => one !== place) }
  const others = places.filter((one) => one !== AD_AUTO_PLACE)
  return { ...state, places: place === AD_AUTO_PLACE ? [place] : [...others, place] }
}

export const placesText = ({ places }: Pick<AdsState, 'places'>) =>
  places
    .filter(isPlace)
    .map((place) => COPY.places[place])
    .join(', ')

export const budgetDollars = ({ budget }: Pick<AdsState, 'budget'>) => parseBudget(budget)

/** The request for an estimate of the ad's reach, or undefined while a choice is missing. */
export function estimateInput(state: AdsState): ReachEstimateRequest | undefined {
  const dailyBudget = budgetDollars(state)
  if (dailyBudget === undefined || state.places.length === 0) return undefined
  return { dailyBudget, placements: placementsOf(state), audienceId: state.audienceId }
}

function placementsOf({ places }: AdsState): MetaPlacements | undefined {
  if (places.includes(AD_AUTO_PLACE)) return undefined
  const positions = places.flatMap((place) =>
    isPlace(place) && place !== AD_AUTO_PLACE ? POSITIONS[place] : [],
  )
  return { publisherPlatforms: ['facebook', 'instagram'], positions }
}

export const campaignName = ({ title }: Pick<MissionCreative, 'title'>) => title

/** The request for the campaign, or undefined while a choice is missing. */
export function campaignInput(state: AdsState, creative: MissionCreative, groupId?: string) {
  const people = estimateInput(state)
  const { item } = creative
  return (
    people && {
      ...people,
      name: campaignName(creative),
      creative: item,
      productId: item.productId ?? item.product,
      groupId,
    }
  )
}

interface MadeCampaign {
  campaignId?: string
  route?: string
}

export function adsCard(
  state: AdsState,
  creative: MissionCreative,
  { campaignId: id, route }: MadeCampaign = {},
): AdsCard {
  const name = campaignName(creative)
  const budget = budgetDollars(state) ?? 0
  return {
    type: 'ads',
    title: COPY.cardTitle(name, usdShort(budget)),
    sub: COPY.cardSub,
    col: 'waiting',
    tag: COPY.learning,
    campaign: {
      name,
      budget,
      creativeId: creative.id,
      platform: placesText(state),
      ...(id && { id }),
      ...(route && { route }),
    },
  }
}
