/** Headlines and texts for new ads, by product. */
const mockAdCopy = {
  'p-1': {
    headlines: ['A portrait of your pet, set in glass', 'One photo. A hundred pieces of glass.'],
    texts: [
      'Send us one photo. We set your pet’s portrait in glass by hand, ready to hang.',
      'The gift that makes the room go quiet: their pet, set in glass.',
    ],
  },
  'p-2': {
    headlines: ['Make your first mosaic this weekend'],
    texts: ['Everything for a first mosaic in one afternoon, with a video that shows how.'],
  },
  'p-3': {
    headlines: ['Four coasters in sea-glass tones'],
    texts: ['Glass collected on the beach, sorted by colour, set by hand and sealed.'],
  },
  'p-4': {
    headlines: ['The sunset that never ends'],
    texts: ['A wall mosaic in the colours of a summer evening, set by hand in Lisbon.'],
  },
}

const WORDS: Readonly<Record<string, (typeof mockAdCopy)['p-1']>> = mockAdCopy

/** The headline and text of a new ad: the first of each for its product. */
export function defaultAdCopy(productId = '') {
  const { headlines, texts } = WORDS[productId] ?? mockAdCopy['p-1']
  return { headline: headlines[0] ?? '', text: texts[0] ?? '' }
}
