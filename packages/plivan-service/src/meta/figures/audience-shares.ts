import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import type { Segment } from './split.ts'

interface PeopleSegment extends Segment {
  age: string
  gender: string
}

/** Age groups, with their share of the people who see ads and their willingness to buy. */
const AGES = [
  { age: '18-24', from: 18, to: 24, weight: 14, buys: 0.6 },
  { age: '25-34', from: 25, to: 34, weight: 27, buys: 1 },
  { age: '35-44', from: 35, to: 44, weight: 24, buys: 1.3 },
  { age: '45-54', from: 45, to: 54, weight: 17, buys: 1.2 },
  { age: '55-64', from: 55, to: 64, weight: 11, buys: 0.9 },
  { age: '65+', from: 65, to: 99, weight: 7, buys: 0.7 },
]
const GENDERS = [
  { gender: 'female', weight: 61, buys: 1.2 },
  { gender: 'male', weight: 36, buys: 0.7 },
  { gender: 'unknown', weight: 3, buys: 0.8 },
]

/** Returns who sees the ads of an ad set, by age and gender. */
export function peopleOf({ ageMin, ageMax }: MetaTargeting): PeopleSegment[] {
  const ages = AGES.filter(({ from, to }) => to >= (ageMin ?? 18) && from <= (ageMax ?? 99))
  return ages.flatMap(({ age, weight, buys }) =>
    GENDERS.map((one) => ({
      age,
      gender: one.gender,
      weight: weight * one.weight,
      buys: buys * one.buys,
    })),
  )
}

/** Returns where the ads of an ad set are seen. Meta shows them most in the first country. */
export const countriesOf = ({ countries }: MetaTargeting): (Segment & { country: string })[] =>
  countries.map((country, at) => ({ country, weight: 1 / (at + 1), buys: 1 }))
