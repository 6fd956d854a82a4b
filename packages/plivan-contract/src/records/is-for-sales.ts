/**
 * Meta's names for the sales goal, including those of older campaigns. The last one is used by the
 * sample shop.
 */
const SALES_GOALS = ['', 'OUTCOME_SALES', 'CONVERSIONS', 'PRODUCT_CATALOG_SALES', 'Purchases']

/** Whether a campaign's goal is sales. Ads with another goal cannot be judged by their sales. */
export const isForSales = ({ objective }: { objective?: string | null | undefined }) =>
  SALES_GOALS.includes(objective ?? '')
