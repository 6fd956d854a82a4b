import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'

/** The texts of the dialog for picking creatives from other pages. */
export const PICKER_COPY = {
  title: 'Pick from the Library',
  sub: 'Finished videos and pictures, the newest first',
  search: 'Search by name, product or chat',
  product: 'Product',
  allProducts: 'All products',
  list: 'Creatives to pick',
  runsHere: 'Runs here',
  empty: 'There is nothing in the Library yet.',
  noneFound: 'Nothing matches. The whole Library was searched.',
  lookingOn: (count: number) => `Still looking, ${num(count)} searched so far`,
  failed: 'Couldn’t load the Library',
  moreFailed: 'The rest didn’t load',
  retry: 'Try again',
  cancel: 'Cancel',
  picked: (count: number) => `${num(count)} picked`,
  add: (count: number) => (count > 0 ? `Add ${plural(count, 'creative')}` : 'Add'),
  adding: 'Adding…',
}
