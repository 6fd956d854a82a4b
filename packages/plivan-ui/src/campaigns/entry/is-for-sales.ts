import type { MetaCampaign } from '@plivan/contract/records/meta-tree.ts'

/**
 * Meta's names for this goal, including those of older campaigns. The last one is the sample
 * shop's.
 */
const SALES_GOALS = ['', 'OUTCOME_SALES', 'CONVERSIONS', 'PRODUCT_CATALOG_SALES', 'Purchases']

/** Whether a campaign's goal is sales. Ads with another goal cannot be judged by what they sell. */
export const isForSales = ({ objective }: Pick<MetaCampaign, 'objective'>) =>
  SALES_GOALS.includes(objective)
