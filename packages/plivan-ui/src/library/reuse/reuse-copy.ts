import { plural } from '../../lib/words.ts'

/** The texts of the two dialogs that create a new ad from one in the Library. */
export const REUSE_COPY = {
  cancel: 'Cancel',
  starting: 'Starting…',
  play: 'Play',
  pause: 'Pause',
  note: 'Anything else?',

  recreate: {
    action: 'Recreate',
    actionTitle: 'Make this video for another product',
    title: 'For another product',
    about: (name: string) => `Like “${name}”`,
    aboutEdited: (name: string) => `Follows the video without its text and cuts: “${name}”`,
    search: 'Search products',
    products: 'Products',
    noProducts: 'There is no other product yet. Add one under Settings, Products.',
    noneFound: 'No other product is called that.',
    noPhoto: 'There is no photo of it yet, so the video cannot show it.',
    loadFailed: 'Couldn’t load your products',
    retry: 'Try again',
    count: 'Videos',
    notePlaceholder: 'Such as: slower, with calm music',
    submit: (count: number) => `Make ${plural(count, 'video')}`,
    ticketTitle: (name: string, product: string) => `${product}, like “${name}”`,
    request: (name: string, product: string, count: number) =>
      `Make ${plural(count, 'video')} of ${product} that ${count === 1 ? 'follows' : 'follow'} “${name}”.`,
    failed: (reason: string) => `Nothing was started. ${reason}`,
    unsuitable: 'A video that was imported, or made from a picture, cannot be recreated.',
  },

  edit: {
    action: 'Ask for a change',
    title: 'What should change?',
    about: (name: string) => `You get a changed copy of “${name}”`,
    later: 'Ask again once everything in its chat is made. The change then costs nothing.',
    reasons: {
      video: [
        'Another opening',
        'Other words on screen',
        'Other music',
        'Calmer pace',
        'More of the product',
        'Another place',
      ],
      image: ['Other words', 'Another background', 'More of the product', 'Brighter', 'Darker'],
    },
    reasonsLabel: 'Reasons',
    words: 'In your own words',
    wordsPlaceholder: 'Such as: begin with the words “Ten minutes”',
    notePlaceholder: 'What must stay, or whom it is for',
    pictures: 'Add pictures to use',
    picturesHint: 'Up to 5 · JPG, PNG, WebP',
    keeps: 'Everything else stays as it is.',
    keepsAllButText:
      'Everything else stays as it is, without the text, cuts and crop from the editor.',
    submit: 'Make the change',
    note: (text: string) => `Also: ${text}`,
    fromPictures: 'Use the attached pictures.',
    ticketTitle: (name: string, change: string) => [name, change].filter(Boolean).join(': '),
    failed: (reason: string) => `The change was not started. ${reason}`,
  },
}
