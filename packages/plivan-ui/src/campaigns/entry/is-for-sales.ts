import type { MetaCampaign } from '@plivan/contract/records/meta-tree.ts'

/** As Meta names them, also in older campaigns, and last as the sample shop does. */
const SALES_GOALS = ['', 'OUTCOME_SALES', 'CONVERSIONS', 'PRODUCT_CATALOG_SALES', 'Purchases']

/** Whether a campaign is to sell. Sales tell nothing of ads that are for something else. */
export const isForSales = ({ objective }: Pick<MetaCampaign, 'objective'>) =>
  SALES_GOALS.includes(objective)
