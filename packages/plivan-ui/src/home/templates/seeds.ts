import { TEMPLATE_REQUESTS } from '@plivan/contract/questions.ts'
import type { TemplateSeed } from '../entry/templates.ts'
import { hosted } from './hosted.ts'

const FILES = import.meta.glob<string>('./*.{mp4,webp}', {
  query: '?url',
  import: 'default',
  eager: true,
})

/** The videos and stills that ship with the application are named after their templates. */
const filesOf = (id: string) => ({
  clip: FILES[`./${id}.mp4`] ?? '',
  poster: FILES[`./${id}.webp`] ?? '',
})

interface Ad extends Omit<TemplateSeed, 'clip' | 'poster' | 'words'> {
  id: keyof typeof TEMPLATE_REQUESTS
}

const BUILT_IN: readonly Ad[] = [
  {
    id: 'b-review',
    name: 'Answer a comment',
    industry: 'beauty',
    type: 'comment-reply',
    ad: { brand: 'Halden Skin', format: 'comment reply', hook: 'Does it sting?' },
  },
  {
    id: 'b-drop',
    name: 'One drop',
    industry: 'beauty',
    type: 'macro',
    mine: true,
  },
  {
    id: 'j-wear',
    name: 'Worn, not shown',
    industry: 'jewelry',
    type: 'in-use',
  },
  {
    id: 'j-box',
    name: 'The box opens',
    industry: 'jewelry',
    type: 'gift-reaction',
    mine: true,
  },
  {
    id: 'f-try',
    name: 'Try it on',
    industry: 'fashion',
    type: 'in-use',
    mine: true,
  },
  {
    id: 'f-walk',
    name: 'Your own steps',
    industry: 'fashion',
    type: 'pov',
  },
  {
    id: 'c-pour',
    name: 'The long pour',
    industry: 'food',
    type: 'live-demo',
    mine: true,
  },
  {
    id: 'c-cup',
    name: 'Answer a doubt',
    industry: 'food',
    type: 'comment-reply',
    ad: { brand: 'Tern Coffee', format: 'comment reply', hook: 'Is it bitter?' },
  },
  {
    id: 'h-touch',
    name: 'Soft to the touch',
    industry: 'home',
    type: 'touch',
  },
  {
    id: 'h-make',
    name: 'How it is made',
    industry: 'home',
    type: 'making-of',
  },
  {
    id: 'k-gift',
    name: 'Lid off',
    industry: 'kids',
    type: 'gift-reaction',
    mine: true,
  },
  {
    id: 'k-play',
    name: 'At play',
    industry: 'kids',
    type: 'in-use',
    mine: true,
  },
]

/** Example ads that the service stores, with the service's ids. */
const EXAMPLES: readonly Ad[] = [
  {
    id: 'felt-hat-hat-day',
    name: 'Hat day',
    industry: 'fashion',
    type: 'first-look',
    example: true,
  },
  {
    id: 'iron-pot-long-lunch',
    name: 'Low heat, long lunch',
    industry: 'kitchen',
    type: 'live-demo',
    example: true,
  },
  {
    id: 'night-serum-three-drops',
    name: 'Three drops, lights out',
    industry: 'beauty',
    type: 'macro',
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
].map((seed) => ({ ...seed, words: TEMPLATE_REQUESTS[seed.id] }))
