import { plural } from '../../../lib/words.ts'

/** What a new chat tells the service in words. */
export const REQUEST_COPY = {
  untitled: 'New chat',
  makeVideo: `Make: ${plural(1, 'video')}`,
  copyExampleAd: (name: string) => `Make it like the example ad “${name}”.`,
  recreateTitle: (name: string) => `Like “${name}”`,
  editTitle: (name: string, words: string) => [name || 'Change', words].filter(Boolean).join(': '),
  ownProduct: (name: string, slug: string) => `Product: ${name} (slug ${slug})`,
}
