import type { KEY_METRICS } from '../../data/figures/measures.ts'

/** The relative change of each figure, which is the same for every range. */
export const CHANGES: Record<(typeof KEY_METRICS)[number]['id'], number> = {
  sales: 0.213,
  spend: 0.188,
  roas: 0.021,
  purchases: 0.16,
  cpa: 0.24,
  cpm: -0.03,
  ctr: -0.19,
}
