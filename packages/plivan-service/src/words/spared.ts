import type { Before } from '../orders/order.ts'
import { type Group, isSilent, type Spoken } from './groups/group.ts'
import { wishesOf } from './new-rows.ts'
import { rowsMeant } from './rows-meant.ts'
import type { Row } from './rows.ts'

/** "Everything brighter except the lamp" leaves the lamp as it is, and "everything except the lamp" drops it. */
export function withSpared(
  spoken: Spoken,
  groups: readonly Group[],
  rows: readonly Row[],
  before: Before,
) {
  const spared = groups.filter(({ signs }) => signs.has('except'))
  const told = [spoken, ...spared.flatMap((group) => [group, ...group.things, ...group.runs])]
  if (spared.length === 0 || spared.length < groups.length || told.every(isSilent)) return undefined
  const said = told.reduce((all, each) => ({ ...all, ...wishesOf(each, before) }), {})
  const left = spared.flatMap((group) => rowsMeant(group, rows))
  if (left.length === 0 || Object.keys(said).length === 0) return undefined
  return rows.map((row) => (left.includes(row) ? row : { ...row, said }))
}
