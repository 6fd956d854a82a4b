import type { Media, VariantStep } from '@plivan/contract/records/variant.ts'
import type { Work } from '../work.ts'

/** One step of a run. It either reports `lines`, or makes results that the operator reviews. */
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

const FRAMES: Stage = { key: 'keyframes', label: 'Draw the key frames', makes: 'keyframes' }
const IMAGES: Stage = { key: 'images', label: 'Make the pictures', makes: 'images' }
const VIDEOS: Stage = { key: 'videos', label: 'Make the videos', makes: 'video' }

const STAGES: Record<Media | 'figures', Stage[]> = {
  video: [RESEARCH, FRAMES, VIDEOS],
  image: [RESEARCH, IMAGES],
  figures: [
    {
      key: 'step-1-meta_insights',
      label: 'Read the results of your ads',
      lines: ['Asking Meta for the last 30 days', 'Adding up what each ad sold'],
    },
    { key: 'step-2-write_answer', label: 'Put them in order', lines: ['Writing the answer'] },
  ],
}

/**
 * For a product that the shop does not list, the run first shows a sample and asks what the product
 * is.
 */
const SAMPLE: Stage = {
  key: 'product_samples',
  label: 'Get to know the product',
  makes: 'product_samples',
}

export function stagesOf(work: Work | undefined) {
  const stages = STAGES[work?.media ?? 'figures']
  // Without a photo, a sample would have nothing to show.
  const isUnknown = work?.product === null && work.shown?.photo !== null
  return isUnknown ? stages.toSpliced(1, 0, SAMPLE) : stages
}

/** The steps of one or several runs, each once and in order. */
export function stepsOf(works: (Work | undefined)[]) {
  const asked = new Set(works.flatMap(stagesOf))
  const inOrder = new Set([RESEARCH, SAMPLE, FRAMES, IMAGES, VIDEOS, ...asked])
  return [...inOrder].filter((stage) => asked.has(stage)).map(({ key, label }) => ({ key, label }))
}
