import type { VariantStep } from '@plivan/contract/records/variant.ts'
import type { Work } from '../asked-work.ts'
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

/** What the shop does not list is shown once, for the operator to say what it is. */
const SAMPLE: Stage = {
  key: 'product_samples',
  label: 'Get to know the product',
  makes: 'product_samples',
}

export function stagesOf(work: Work | undefined) {
  const stages = STAGES[work?.media ?? 'figures']
  return work?.product === null ? stages.toSpliced(1, 0, SAMPLE) : stages
}
