/** The pictures that a flow can show until it has its own creative. */
const ART_NAMES = ['sunset', 'coaster', 'pet'] as const

export type ArtName = (typeof ART_NAMES)[number]

export const artOf = (name?: string): ArtName =>
  ART_NAMES.find((known) => known === name) ?? ART_NAMES[0]

/**
 * The index of the picture to show among those of the shop's products. Callers wrap it around if
 * there are fewer.
 */
export const artPlace = (name: ArtName) => ART_NAMES.indexOf(name)
