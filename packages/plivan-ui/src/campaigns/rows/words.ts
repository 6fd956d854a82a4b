import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import { monthDay } from '../../lib/dates.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'

/** Returns a readable name for a campaign's goal, which Meta calls, for example, "OUTCOME_SALES". */
export function objectiveWords(objective: string) {
  const name = objective.replace(/^OUTCOME_/, '').toLowerCase()
  const known: Readonly<Record<string, string>> = COPY.objectives
  return known[name] ?? (name.charAt(0).toUpperCase() + name.slice(1)).replaceAll('_', ' ')
}

export function placesWords({ publisherPlatforms }: MetaTargeting) {
  const [facebook, instagram] = ['facebook', 'instagram'].map((platform) =>
    publisherPlatforms.includes(platform),
  )
  if (facebook && instagram) return COPY.platforms.both
  if (instagram) return COPY.platforms.instagram
  return facebook ? COPY.platforms.facebook : COPY.platforms.automatic
}

const countryNames = new Intl.DisplayNames('en-US', { type: 'region', fallback: 'code' })
export const countryName = (code: string) =>
  (/^[A-Z]{2}$/.test(code) ? countryNames.of(code) : code) ?? code

const NAMED_COUNTRIES = 2

/** Describes the audience in a few words, for the line below the name. */
export function audienceWords(targeting: MetaTargeting) {
  const { countries, interests, customAudiences, advantageAudience } = targeting
  const where =
    countries.length > NAMED_COUNTRIES
      ? COPY.audience.countries(countries.length)
      : countries.map(countryName).join(' and ')
  return (
    [agesWords(targeting), where].filter(Boolean).join(', ') ||
    [...interests, ...customAudiences].join(', ') ||
    COPY.audience[advantageAudience ? 'automatic' : 'everyone']
  )
}

/** Describes the audience with all its settings. */
export function wholeAudienceWords(targeting: MetaTargeting) {
  const { countries, interests, customAudiences, advantageAudience } = targeting
  const people = [...interests, ...customAudiences].join(', ')
  return [
    countries.map(countryName).join(', '),
    agesWords(targeting),
    people || (advantageAudience && COPY.audience.automatic),
  ]
    .filter(Boolean)
    .join(' · ')
}

function agesWords({ ageMin, ageMax }: MetaTargeting) {
  if (ageMin && ageMax) return COPY.audience.ages(String(ageMin), String(ageMax))
  if (ageMin) return COPY.audience.from(String(ageMin))
  return ageMax ? COPY.audience.upTo(String(ageMax)) : ''
}

/** Returns a date such as "Sep 14", or an empty string for an invalid time. */
export function dayWords(time: string) {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? '' : monthDay(date)
}
