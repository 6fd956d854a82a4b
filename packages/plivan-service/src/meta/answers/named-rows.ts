import type { NamedRow } from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'

/** Everything that a question can name: campaigns, ads, and ad sets whose names are unique. */
export function rowsIn({ campaigns, ads }: Pick<Insights, 'campaigns' | 'ads'>): NamedRow[] {
  const rows = [...campaigns, ...ads]
  const adSets = campaigns.flatMap(({ adsets }) => adsets)
  const namesakes = (name: string) => [...rows, ...adSets].filter((row) => row.name === name)
  return [...rows, ...adSets.filter(({ name }) => namesakes(name).length === 1)]
}
