/** The available tones. Components decide what each one means. */
export const TONES = [
  'neutral',
  'blue',
  'green',
  'amber',
  'red',
  'purple',
  'gold',
  'violet',
  'cyan',
  'pink',
  'coral',
] as const

export type Tone = (typeof TONES)[number]

const SOFT: Record<Tone, string> = {
  neutral: 'bg-glass-2 text-ink-2',
  blue: 'bg-blue-tint text-blue-text',
  green: 'bg-green-tint text-green-text',
  amber: 'bg-amber-tint text-amber-text',
  red: 'bg-red-tint text-red-text',
  purple: 'bg-purple-tint text-purple-text',
  gold: 'bg-gold-tint text-gold-text',
  violet: 'bg-violet-tint text-violet-text',
  cyan: 'bg-cyan-tint text-cyan-text',
  pink: 'bg-pink-tint text-pink-text',
  coral: 'bg-coral-tint text-coral-text',
}

const FILL: Record<Tone, string> = {
  neutral: 'bg-neutral',
  blue: 'bg-blue',
  green: 'bg-green',
  amber: 'bg-amber',
  red: 'bg-red',
  purple: 'bg-purple',
  gold: 'bg-gold',
  violet: 'bg-violet',
  cyan: 'bg-cyan',
  pink: 'bg-pink',
  coral: 'bg-coral',
}

const TEXT: Record<Tone, string> = {
  neutral: 'text-ink-2',
  blue: 'text-blue-text',
  green: 'text-green-text',
  amber: 'text-amber-text',
  red: 'text-red-text',
  purple: 'text-purple-text',
  gold: 'text-gold-text',
  violet: 'text-violet-text',
  cyan: 'text-cyan-text',
  pink: 'text-pink-text',
  coral: 'text-coral-text',
}

/** A tinted surface with text in the tone's colour, for tiles and badges. */
export const toneSoftClass = (tone: Tone) => SOFT[tone]
/** The solid colour, for status dots and bars. */
export const toneFillClass = (tone: Tone) => FILL[tone]
/** Only the tone's text colour. */
export const toneTextClass = (tone: Tone) => TEXT[tone]
