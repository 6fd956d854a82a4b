import type { Piece, Sign } from '../pieces.ts'
import { type Group, nothingTold, type Spoken, tell, type Told } from './group.ts'

/** What has been understood of a request so far, while it is read word by word. */
export interface Hearing {
  pieces: readonly Piece[]
  spoken: Spoken
  /** Words such as "not" and "also", which change the meaning of what follows. */
  signs: Set<Sign>
  /** The index of the first sign. */
  signsFrom: number | undefined
  sentence: number
  /** What was said before anything was named: "calm music for the second one" */
  ahead: Told
  /** Where the next look is added. */
  near: Told
  /** Where the next price or sale is added. After a comma, it applies to everything. */
  nearOffer: Told
}

export function beginHearing(pieces: readonly Piece[]): Hearing {
  const ahead = nothingTold()
  const spoken: Spoken = { ...nothingTold(), groups: [], mentioned: [] }
  return {
    pieces,
    spoken,
    signs: new Set(),
    signsFrom: undefined,
    sentence: 0,
    ahead,
    near: ahead,
    nearOffer: spoken,
  }
}

export const lastGroup = ({ spoken }: Hearing) => spoken.groups.at(-1)

/** The last group, unless a new sentence has begun. */
export function groupHere(hearing: Hearing) {
  const group = lastGroup(hearing)
  // "Two videos. The first of the mug, the second of the lamp"
  const sentence = group?.parts.at(-1)?.sentence ?? group?.sentence
  return sentence === hearing.sentence ? group : undefined
}

export function beginGroup(
  { spoken, signs, signsFrom, sentence }: Hearing,
  at: number,
  into: Group[] = spoken.groups,
) {
  const group: Group = {
    ...nothingTold(),
    things: [],
    runs: [],
    parts: [],
    signs,
    sentence,
    from: signsFrom ?? at,
    to: at,
  }
  into.push(group)
  return group
}

export function setSigns(hearing: Hearing, signs: Iterable<Sign> = []) {
  hearing.signs = new Set(signs)
  if (hearing.signs.size === 0) hearing.signsFrom = undefined
}

export const has = ({ signs }: Hearing, ...all: Sign[]) => all.some((sign) => signs.has(sign))

/** Assigns what was said ahead to an existing thing, or else to everything. */
export function settle(hearing: Hearing, of: Told = hearing.spoken) {
  const isNear = hearing.near === hearing.ahead
  tell(of, hearing.ahead)
  hearing.ahead = nothingTold()
  if (isNear) hearing.near = hearing.ahead
}

/** The sign directly before a piece. Talk between the two is ignored. */
export function signBefore({ pieces }: Hearing, at: number) {
  let place = at - 1
  while (pieces[place]?.is === 'talk') place -= 1
  const piece = pieces[place]
  return piece?.is === 'sign' ? piece.sign : undefined
}
