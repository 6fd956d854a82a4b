/** The pictures that a flow can show until it has a creative of its own. */
const ART_NAMES = ['sunset', 'coaster', 'pet'] as const

export type ArtName = (typeof ART_NAMES)[number]

export const artOf = (name?: string): ArtName =>
  ART_NAMES.find((known) => known === name) ?? ART_NAMES[0]

/** Which of the shop's products stands for the picture. */
export const artPlace = (name: ArtName) => ART_NAMES.indexOf(name)
