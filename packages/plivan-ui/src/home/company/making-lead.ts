import type { MakingSet } from '../../work/results/making-sets.ts'

type Stopped = Pick<MakingSet, 'stop'>

/** The common stop of several waiting runs: "videos" only if all of them wait there. */
const makingStop = (sets: readonly Stopped[]): MakingSet['stop'] =>
  sets.length > 0 && sets.every(({ stop }) => stop === 'videos') ? 'videos' : 'frames'

/** The run to open first. */
export const makingLead = <Set extends Stopped>(sets: readonly Set[]) =>
  sets.find(({ stop }) => stop === makingStop(sets)) ?? sets[0]
