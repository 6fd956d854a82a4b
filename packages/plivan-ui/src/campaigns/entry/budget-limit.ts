/** More than this a day is a slip of the finger rather than a shop's budget. */
export const META_DAILY_BUDGET_MAX = 10_000
