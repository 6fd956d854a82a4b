/** The industries of products. Each has its own video types, see `wizard/entry/industry-types.ts`. */
export const INDUSTRIES = [
  { id: 'fragrance', name: 'Home fragrance' },
  { id: 'home', name: 'Home' },
  { id: 'kitchen', name: 'Kitchen' },
  { id: 'beauty', name: 'Beauty' },
  { id: 'jewelry', name: 'Jewelry' },
  { id: 'fashion', name: 'Fashion' },
  { id: 'food', name: 'Food and drink' },
  { id: 'gifts', name: 'Gifts' },
  { id: 'wall-art', name: 'Wall art' },
  { id: 'books', name: 'Books' },
  { id: 'kids', name: 'Kids' },
  { id: 'pets', name: 'Pets' },
  { id: 'fitness', name: 'Fitness' },
  { id: 'supplements', name: 'Supplements' },
  { id: 'places', name: 'Places' },
  { id: 'other', name: 'Something else' },
] as const

export type IndustryId = (typeof INDUSTRIES)[number]['id']

export const industryName = (id: string) =>
  INDUSTRIES.find((industry) => industry.id === id)?.name ?? ''
