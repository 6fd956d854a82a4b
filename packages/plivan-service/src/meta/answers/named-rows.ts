import type { NamedRow } from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'

/** Returns everything that a question can name: campaigns, ads, and ad sets with unique names. */
export function rowsIn({ campaigns, ads }: Pick<Insights, 'campaigns' | 'ads'>): NamedRow[] {
  const rows = [...campaigns, ...ads]
  const adSets = campaigns.flatMap(({ adsets }) => adsets)
  const namesakes = (name: string) => [...rows, ...adSets].filter((row) => row.name === name)
  return [...rows, ...adSets.filter(({ name }) => namesakes(name).length === 1)]
}
