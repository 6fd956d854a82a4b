import type { TemplateSeed } from '../entry/templates.ts'
import { hosted } from './hosted.ts'

const FILES = import.meta.glob<string>('./*.{mp4,webp}', {
  query: '?url',
  import: 'default',
  eager: true,
})

/** The films and stills that come with the application are named after their templates. */
const filesOf = (id: string) => ({
  clip: FILES[`./${id}.mp4`] ?? '',
  poster: FILES[`./${id}.webp`] ?? '',
})

type Words = Omit<TemplateSeed, 'clip' | 'poster'>

const BUILT_IN: readonly Words[] = [
  {
    id: 'b-review',
    name: 'Answer a comment',
    industry: 'beauty',
    type: 'comment-reply',
    words: 'Answer the question that customers ask most, in three words, while the product turns.',
    ad: { brand: 'Halden Skin', format: 'comment reply', hook: 'Does it sting?' },
  },
  {
    id: 'b-drop',
    name: 'One drop',
    industry: 'beauty',
    type: 'macro',
    words: 'Go as close as possible. One drop falls, the rings run out, and then the product.',
    mine: true,
  },
  {
    id: 'j-wear',
    name: 'Worn, not shown',
    industry: 'jewelry',
    type: 'in-use',
    words: 'Show the piece worn, turning slowly in the light, close enough to see every detail.',
  },
  {
    id: 'j-box',
    name: 'The box opens',
    industry: 'jewelry',
    type: 'gift-reaction',
    words: 'Open on the closed box. It opens slowly, and the product catches the light.',
    mine: true,
  },
  {
    id: 'f-try',
    name: 'Try it on',
    industry: 'fashion',
    type: 'in-use',
    words: 'The product drops into place and suits at once. Keep it light, with a little joke.',
    mine: true,
  },
  {
    id: 'f-walk',
    name: 'Your own steps',
    industry: 'fashion',
    type: 'pov',
    words: 'Film it as if I were wearing it and looked down while I walk.',
  },
  {
    id: 'c-pour',
    name: 'The long pour',
    industry: 'food',
    type: 'live-demo',
    words: 'One take: pour it slowly and let it run. As few words as possible.',
    mine: true,
  },
  {
    id: 'c-cup',
    name: 'Answer a doubt',
    industry: 'food',
    type: 'comment-reply',
    words: 'A comment doubts the taste. Answer it with a smile, over the finished cup or plate.',
    ad: { brand: 'Tern Coffee', format: 'comment reply', hook: 'Is it bitter?' },
  },
  {
    id: 'h-touch',
    name: 'Soft to the touch',
    industry: 'home',
    type: 'touch',
    words: 'Let something sink into the material, so that everybody sees how soft it is.',
  },
  {
    id: 'h-make',
    name: 'How it is made',
    industry: 'home',
    type: 'making-of',
    words: 'Show the product growing out of its raw material, from the first touch to the last.',
  },
  {
    id: 'k-gift',
    name: 'Lid off',
    industry: 'kids',
    type: 'gift-reaction',
    words: 'The lid flies off, confetti, and there it is. For whoever needs a present this week.',
    mine: true,
  },
  {
    id: 'k-play',
    name: 'At play',
    industry: 'kids',
    type: 'in-use',
    words: 'The toy crosses the picture among other toys. No child has to be in it.',
    mine: true,
  },
]

/** Ads that the service keeps, under its own ids. */
const EXAMPLES: readonly Words[] = [
  {
    id: 'felt-hat-hat-day',
    name: 'Hat day',
    industry: 'fashion',
    type: 'first-look',
    words: 'The product tips a little and settles. Ask a question, answer it, end on the price.',
    example: true,
  },
  {
    id: 'iron-pot-long-lunch',
    name: 'Low heat, long lunch',
    industry: 'kitchen',
    type: 'live-demo',
    words: 'Lift the lid and show what is inside. It is for people who are in no hurry.',
    example: true,
  },
  {
    id: 'night-serum-three-drops',
    name: 'Three drops, lights out',
    industry: 'beauty',
    type: 'macro',
    words: 'A calm evening video. Say how little work it is.',
    example: true,
  },
]

export const TEMPLATE_SEEDS: readonly TemplateSeed[] = [
  ...BUILT_IN.map((seed) => ({ ...seed, ...filesOf(seed.id) })),
  ...EXAMPLES.map((seed) => ({
    ...seed,
    clip: hosted(`${seed.id}.mp4`),
    poster: hosted(`${seed.id}.webp`),
  })),
]
