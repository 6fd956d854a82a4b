import type { SavedItem } from '../board/stored-board.ts'

export type SavedChart = Omit<SavedItem, 'sub'>

/** Puts charts with their figures on the operator's board. Throws if the board cannot be saved. */
export async function saveChartsToData(from: string, charts: readonly SavedChart[]) {
  const { adsData } = await import('./ads-data.ts')
  await adsData().addFromTask({ from, saved: charts.map((chart) => ({ ...chart, sub: from })) })
}
