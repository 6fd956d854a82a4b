import type { VariantStep } from '@plivan/contract/records/variant.ts'
import type { Media } from '../shop.ts'

/** One part of a run: lines that it reports, or results that it makes and has reviewed. */
export interface Stage {
  key: string
  label: string
  lines?: string[]
  makes?: VariantStep
}

const RESEARCH: Stage = {
  key: 'research',
  label: 'Read up on the product',
  lines: ['Reading the product page', 'Looking at what stops people now', 'Writing opening lines'],
}

const STAGES: Record<Media | 'figures', Stage[]> = {
  video: [
    RESEARCH,
    { key: 'keyframes', label: 'Draw the key frames', makes: 'keyframes' },
    { key: 'videos', label: 'Make the videos', makes: 'video' },
  ],
  image: [RESEARCH, { key: 'images', label: 'Make the pictures', makes: 'images' }],
  figures: [
    {
      key: 'step-1-meta_insights',
      label: 'Read the results of your ads',
      lines: ['Asking Meta for the last 30 days', 'Adding up what each ad sold'],
    },
    { key: 'step-2-write_answer', label: 'Put them in order', lines: ['Writing the answer'] },
  ],
}

export const stagesOf = (media: Media | undefined) => STAGES[media ?? 'figures']
