import { plural } from '../../../lib/words.ts'
import { brandAdWords, type ReferenceAd } from '../../entry/brand-ad-words.ts'

/** The texts that a new chat sends to the service. */
export const REQUEST_COPY = {
  untitled: 'New chat',
  makeVideo: `Make: ${plural(1, 'video')}`,
  copyTemplateAd: ({ brand, format, hook }: ReferenceAd) =>
    `Make it like ${brandAdWords(brand, format, hook)}`,
  copyExampleAd: (name: string) => `Make it like the example ad “${name}”.`,
  followTemplateClip: (file: string) => `Follow the attached video “${file}”.`,
  recreateTitle: (name: string) => `Like “${name}”`,
  editTitle: (name: string, words: string) => [name || 'Change', words].filter(Boolean).join(': '),
  ownProduct: (name: string, slug: string) => `Product: ${name} (slug ${slug})`,
}
