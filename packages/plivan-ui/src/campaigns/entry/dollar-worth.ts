import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** How many units of the account's currency equal about one dollar, or undefined if unknown. */
export const dollarWorth = ({ currency }: Pick<MetaTree, 'currency'>) => unitsForADollar(currency)
