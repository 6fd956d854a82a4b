import { type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import { KEYFRAME_STEP } from '../../../work/constants.ts'
import { KEYFRAME_COPY } from '../../../work/results/keyframe-copy.ts'
import { byStepThenVersion } from '../../../work/runs/steps.ts'

/** A picture or video to show, with its step and version. */
export interface Render {
  key: string
  url: string
  name: string
  step: string
  version: number
}

export const variantRenders = (variants: readonly Variant[]): Render[] =>
  variants
    .flatMap(({ id, url, name, step, version }) =>
      url ? { key: id, url, name, step, version } : [],
    )
    .sort(byStepThenVersion)

/**
 * The renders that a card was made from: its own from earlier steps, its key frames, and those of
 * the `related` variants, which have the same name at an earlier step.
 */
export function earlierRenders(card: Variant, related: readonly Variant[] = []): Render[] {
  const own = card.history.flatMap(({ url, step, version }, place) =>
    url && step !== card.step
      ? { key: `${card.id}-version-${place}`, url, name: card.name, step, version }
      : [],
  )
  const seen = new Set([card.url, ...own.map(({ url }) => url)])
  const frames = card.step === KEYFRAME_STEP ? [] : keyframeRenders(card)
  for (const frame of frames) {
    if (seen.has(frame.url)) continue
    seen.add(frame.url)
    own.push(frame)
  }
  // The related variants may include pictures that are already listed as key frames.
  const others = variantRenders(related).filter(({ url }) => !seen.has(url))
  return [...own, ...others].sort(byStepThenVersion)
}

/** The earlier versions of a card at its current step. */
export const earlierVersions = ({ id, name, step, history }: Variant): Render[] =>
  history.flatMap((entry, place) =>
    entry.url && entry.step === step
      ? { key: `${id}-version-${place}`, url: entry.url, name, step, version: entry.version }
      : [],
  )

function keyframeRenders(card: Variant): Render[] {
  const { id, name, version } = card
  const frames = variantKeyframes(card)
  return frames.map(({ index, role, url }) => ({
    key: `${id}-frame-${index}`,
    url,
    name: frames.length > 1 ? KEYFRAME_COPY.name(name, index, role) : name,
    step: KEYFRAME_STEP,
    version,
  }))
}
