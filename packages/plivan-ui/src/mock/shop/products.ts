/** The products of the sample shop. Prices are in dollars. */
export const mockProducts = [
  { id: 'p-1', name: 'Pet Portrait Mosaic', short: 'Pet Portrait', price: 26 },
  { id: 'p-2', name: 'Mosaic Starter Kit', short: 'Starter Kit', price: 24.5 },
  { id: 'p-3', name: 'Sea-Glass Coasters', short: 'Coasters', price: 28 },
  { id: 'p-4', name: 'Sunset Wall Mosaic', short: 'Sunset Mosaic', price: 240 },
] as const

/** The real shop's website, so that the link checks for ads pass. */
export const MOCK_SITE = 'fernandember.example'
export const shopPage = (path: string) => `${MOCK_SITE}/${path}`
