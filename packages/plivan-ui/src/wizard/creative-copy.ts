import { BRIEF_LABELS } from '@plivan/contract/brief-labels.ts'
import { num } from '../lib/figures.ts'
import { plural, unitWord } from '../lib/words.ts'
import type { CreativeKind } from './plan/draft.ts'

const LIST = new Intl.ListFormat('en-GB')

/** "2 gift reactions, 1 close-up and 1 AI pick" */
export const joinAnd = (parts: readonly string[]) => LIST.format(parts)

/** "4 videos", "1 picture". Lines that the service parses use `countWords` instead. */
export const creativeWords = (kind: CreativeKind, count: number) =>
  plural(count, kind === 'image' ? 'picture' : kind)

/** The texts about a plan for ads, for the page and for the request. */
export const creativeCopy = {
  brief: {
    ...BRIEF_LABELS,
    title: (made: string, product: string) => `${made} of ${product}`,
  },

  kinds: {
    video: { title: 'Videos', sub: 'Short, with a script' },
    image: { title: 'Pictures', sub: 'Still ads, few words' },
  },

  aiPick: {
    label: 'AI pick',
    desc: 'We choose what suits your shop',
    line: (types: string) => `${types}, for this shop`,
    nouns: ['AI pick', 'AI picks'],
    /** The name of an automatically picked type within a sentence. */
    picked: (type: string) => `AI ${type}`,
    reasons: {
      worked: (kind: string, winners: number, industry: string, orders: number) =>
        `${kind} won ${winners} times in ${industry} and brought ${num(orders)} purchases`,
      primary: (kind: string, industry: string) =>
        `${kind} is what ${industry} ads mostly open with`,
      also: (kind: string, industry: string) =>
        `${kind} is still rare in ${industry}, so it stands out`,
    },
  },

  lookSound: {
    talk: 'full sentences',
    none: 'few words',
    /** Names the type. If several types sound alike, `inSome` gives only the number of videos. */
    inOne: (sound: string, type: string) => `${sound} in the ${type}`,
    inSome: (sound: string, videos: number) => `${sound} in ${videos}`,
    inAll: (sound: string) => sound,
  },

  lengths: { soon: 'Soon' },

  summary: {
    head: (kind: CreativeKind, count: number) => `${creativeWords(kind, count)} of`,
    stillToChoose: (kind: CreativeKind, gap: number) =>
      `${creativeWords(kind, gap)} still to choose`,
    tooMany: (more: number) => `${more} too many chosen`,
    theme: (label: string) => `for ${label}`,
    trend: 'on what is trending',
    lookSound: (pairs: readonly string[]) => pairs.join(', '),
    music: (mood: string) => `${mood} music`,
    onImage: (words: string) => `with “${words}” on it`,
    noText: 'without words',
    textMissing: 'no words for the picture yet',
    scripts: (count: number) => `${plural(count, 'script')} written`,
    someScripts: (written: number, count: number) => `${written} of ${count} scripts written`,
    noScripts: 'no scripts yet',
    tooLong: (count: number) => `${plural(count, 'script')} too long`,
    notes: (notes: string) => `your notes: ${notes}`,
  },

  frames: {
    approve: (count: number) => `you approve ${count} key ${unitWord('frame', count)} first`,
  },

  scripts: {
    title: (videoIndex: number, label: string) => `Video ${videoIndex} · ${label}`,
    anotherTake: 'Another take: open with something else and keep the facts.',
    empty: 'Choose a type, and its script is written here.',
    drafting: 'Writing again',
    failedTitle: 'Couldn’t write the scripts',
    retry: 'Try again',
    written: {
      writing: 'Writing',
      meta: 'Not written yet',
      write: (count: number) => `Write ${plural(count, 'script')}`,
      free: 'Free',
      again: 'Write all again',
      from: 'Written from',
      photo: 'Photo',
      photoOf: (name: string) => `Yours of ${name}`,
      noPhoto: 'None yet',
      item: 'Product',
      itemLine: (name: string, industry: string) =>
        [name, industry.toLowerCase()].filter(Boolean).join(', '),
      type: 'Types',
      typeLine: (types: readonly string[]) => sentence(types.join(', ')),
      lookSound: 'Sound',
      lookSoundLine: (pairs: readonly string[]) => sentence(pairs.join(', ')),
      theme: 'Theme',
      noTheme: 'None',
      length: 'Length',
      lengthLine: (length: string, words: number) => `${length}, about ${words} words`,
    },
  },

  cost: {
    words: (kind: CreativeKind, count: number) => creativeWords(kind, count),
    make: (kind: CreativeKind, count: number) => `Make ${creativeWords(kind, count)}`,
    short: 'You do not have enough credits for this plan.',
  },

  issues: {
    count: 'Choose how many to make.',
    types: 'The types do not add up to the number that you asked for.',
    'length-over-render': (max: number) => `A video can be ${max} seconds long at most.`,
    'text-empty': 'Write the words for the picture, or choose none.',
    'theme-long': (max: number) => `Shorten the theme to ${num(max)} characters.`,
    'notes-long': (max: number) => `Shorten the notes to ${num(max)} characters.`,
    'request-long': 'This plan says more than we can take. Shorten the notes or the scripts.',
  },
}

const sentence = (words: string) => words.charAt(0).toUpperCase() + words.slice(1)
