import { plural } from '../../lib/words.ts'

/** The texts of Settings › Products. */
export const SETTINGS_PRODUCTS_COPY = {
  title: 'Products',
  add: 'Add product',
  loadFailed: 'Couldn’t load your products',
  unsupportedTitle: 'This account has no product list',
  unsupported: 'Name a product in a chat, or attach a photo of it, to make ads for it.',
  emptyTitle: 'No products yet',
  empty: 'Add what you sell, and we make videos and pictures from its photos.',
  emptyAdd: 'Add your first product',
  listTitle: 'Newest first',
  count: (n: number) => plural(n, 'product'),
  fromZorvelOs: 'the same as in Zorvel OS',
  meta: 'your ads are made from their photos',
  photos: (n: number) => (n === 0 ? 'no photo yet' : plural(n, 'photo')),
  make: 'Make ads',
  makeFor: (name: string) => `Make ads for ${name}`,
  edit: (name: string) => `Change ${name}`,
  search: 'Search your products',
  nothingFound: (words: string) => `No product is called “${words}”.`,
  clearSearch: 'Clear search',
}
