interface Category {
  /** True if videos of this category show screens. */
  screen?: boolean
  /** `none`: the videos show no product. `person`: the product is what the person wears. */
  product?: 'none' | 'person'
  /** Scales the margin around faces. */
  faceGrow?: number
  /** The cost of covering the centre of attention in gameplay, 0 to 1. */
  centre?: number
}

const CATEGORIES = {
  goods: {},
  fashion: { product: 'person' },
  beauty: { faceGrow: 0.7 },
  apps: { screen: true, product: 'none' },
  games: { product: 'none', centre: 0.8 },
  services: { product: 'none' },
} satisfies Record<string, Category>

export type CategoryKey = keyof typeof CATEGORIES

export const categoryOf = (key: CategoryKey): Category => CATEGORIES[key]
