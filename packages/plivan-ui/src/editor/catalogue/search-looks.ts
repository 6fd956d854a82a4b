import { CATALOGUE, CATALOGUE_GROUPS, type CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import { animatedIds } from '../../overlays/entry/motion.ts'

export const MOTION_FILTERS = ['all', 'animated', 'static'] as const
export type MotionFilter = (typeof MOTION_FILTERS)[number]

/** Whether every typed word occurs in the look's name, its group's name or its `source`. */
export function matches({ name, source, group }: CatalogueEntry, query: string) {
  const groupName = CATALOGUE_GROUPS.find(({ id }) => id === group)?.name
  const words = `${name} ${source} ${groupName}`.toLowerCase()
  return query
    .toLowerCase()
    .split(/\s+/)
    .every((word) => words.includes(word))
}

export const hasMotion = ({ id }: CatalogueEntry, filter: MotionFilter) =>
  filter === 'all' || animatedIds().has(id) === (filter === 'animated')

/** The looks by group, in display order. */
export const catalogueGroups = CATALOGUE_GROUPS.map(({ id, name }) => ({
  id,
  name,
  entries: CATALOGUE.filter(({ group }) => group === id),
}))
