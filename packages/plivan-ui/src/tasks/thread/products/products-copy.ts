import { TASKS_COPY } from '../../../kit/copy/status-copy.ts'
import { plural } from '../../../lib/words.ts'

/** The texts for choosing which products the photos of a chat show. */
export const PHOTO_PRODUCTS_COPY = {
  chip: (photo: number | null, product: string) =>
    photo === null ? product : `Photo ${photo}: ${product}`,
  change: (photo: number | null, product: string) =>
    `${photo === null ? 'This chat is about' : `Photo ${photo} shows`} ${product}. Change it`,
  title: (photo: number | null) =>
    photo === null ? 'What is this chat about?' : `What does photo ${photo} show?`,
  /** Does not say "photos", because one of them may be the chat itself. */
  settled: (count: number) => `${count} more`,
  open: (count: number) => `${plural(count, 'photo')} without a product`,
  photos: 'Photos of this chat',
  chat: (product: string) => `The chat: ${product}`,
  photo: (number: number | null, product: string | null) =>
    [number === null ? 'A photo' : `Photo ${number}`, product].filter(Boolean).join(': '),
  loading: 'Reading your products',
  failed: 'Couldn’t load your products',
  retry: TASKS_COPY.retry,
  empty: 'You have no products yet',
  unsupported: 'Products are not available here',
}
