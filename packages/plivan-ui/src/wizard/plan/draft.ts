import type { CreativeProduct } from '../../brands/entry/creative-product.ts'

/** Everything that the operator decides about the ads before they are made. */
export interface CreativeDraft {
  /** `NO_PRODUCT` until one is chosen. */
  product: CreativeProduct
  kind: CreativeKind
  count: number
  /** In the order in which they are offered; the operator's own type comes last. */
  types: readonly DraftType[]
  /** Whether the service may pick a type. */
  aiPick: boolean
  theme: DraftTheme
  /** One for each video. */
  scripts: readonly DraftScript[]
  /** The id of an entry of `CREATIVE_LENGTHS`. */
  length: string
  /** The id of an entry of `CREATIVE_LAYOUTS`. */
  layout: string
  resolution: string
  /** The words on a picture. */
  text: DraftText
  notes: string
}

export type CreativeKind = 'video' | 'image'

export interface DraftType {
  id: string
  label: string
  /** How many of the videos or pictures are of this type. */
  n: number
}

export interface DraftTheme {
  id: string
  label: string
  /** Set for a theme in the operator's own words. */
  custom?: true
}

export const CREATIVE_TEXT_IDS = ['none', 'name', 'price', 'sale', 'custom'] as const

export interface DraftText {
  id: (typeof CREATIVE_TEXT_IDS)[number]
  /** The text about the sale, or the operator's own text. */
  words: string
}

export interface DraftScript {
  /** Counted from 1. */
  videoIndex: number
  type: string
  hook: string
  body: string
  cta: string
  angle: string
  edited?: true
  /** The video kind that the service picked. */
  pick?: string
  why?: string
}

/** The row for videos whose type the service picks. */
export const AI_PICK_TYPE = 'ai-pick'
/** The row of the operator's own type, whose label is what they typed. */
export const CUSTOM_TYPE = 'other'
/** The longest custom type or theme, in characters. */
export const OWN_WORDS_MAX = 40

export const NO_PRODUCT: CreativeProduct = { slug: '', name: '', imageUrl: null }
export const NO_THEME: DraftTheme = { id: 'none', label: '' }
export const DEFAULT_TEXT: DraftText = { id: 'none', words: '' }

export const hasProduct = ({ product }: Pick<CreativeDraft, 'product'>) => product.slug !== ''
export const hasTheme = ({ theme }: Pick<CreativeDraft, 'theme'>) => theme.label.trim() !== ''

export const ownWords = (typed: string) => typed.trim().slice(0, OWN_WORDS_MAX).trimEnd()
