import type { Variant } from '@plivan/contract/records/variant.ts'
import type { TaskPin } from '../../../work/record/task-record.ts'

/** A numbered mark on a picture. */
export interface ShownPin {
  x: number
  y: number
  text: string
}

/**
 * The notes that were sent about the shown version of a result. The server's notes take precedence
 * over `kept`, the notes that this computer has sent.
 */
export function pinsOf(variant: Variant, kept: readonly TaskPin[] = []): ShownPin[] {
  const { feedback, step, version } = variant
  const rounds = feedback.filter(({ pins }) => (pins?.length ?? 0) > 0)
  if (rounds.length === 0) {
    return kept.filter((pin) => pin.version === version && (pin.step ?? step) === step)
  }
  return rounds
    .filter((round) => round.step === step)
    .flatMap((round) =>
      (round.pins ?? [])
        .filter((pin) => (pin.version ?? round.version) === version)
        .map(({ x, y, text }) => ({ x, y, text: text ?? '' })),
    )
}
