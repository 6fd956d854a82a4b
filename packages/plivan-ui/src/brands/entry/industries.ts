/** What a product may be sold as. */
export const INDUSTRIES = [
  { id: 'home', name: 'Home' },
  { id: 'beauty', name: 'Beauty' },
  { id: 'kitchen', name: 'Kitchen' },
  { id: 'places', name: 'Places' },
] as const

export const industryName = (id: string) =>
  INDUSTRIES.find((industry) => industry.id === id)?.name ?? ''
