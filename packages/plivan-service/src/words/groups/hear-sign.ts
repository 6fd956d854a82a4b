import { type Sign, isSign } from '../pieces.ts'
import { type Group, isSilent } from './group.ts'
import { hearThing } from './hear-thing.ts'
import {
  beginGroup,
  groupHere,
  has,
  type Hearing,
  lastGroup,
  setSigns,
  settle,
  signBefore,
} from './hearing.ts'
import { endsClause } from './joining.ts'

/** Signs that still count after a comma: "no, sorry, of the vase" */
const KEPT: ReadonlySet<Sign> = new Set(['also', 'change', 'correct'])

/**
 * Whether a sign belongs to what comes before it: "A picture too", "pictures instead", "one video
 * each", but not "10 seconds each"
 */
function isBehind(sign: Sign, { signs }: Group, { pieces }: Hearing, at: number) {
  const last = pieces[at - 1]
  if (sign !== 'each') return /^(?:also|instead|only)$/.test(sign) && endsClause(pieces, at)
  // "One picture of the mug and the lamp each"
  return last?.is === 'thing' || isSign(last, 'of') || signs.has('all')
}

function hearPause(sign: Sign, hearing: Hearing) {
  const group = groupHere(hearing)
  settle(hearing)
  const run = group?.runs.at(-1)
  // "The mug wide, the lamp darker, with calm music"
  const isTold = group?.things.length === 0 && run && !isSilent(run)
  // "Drop the picture, brighter" and "only the video, square", but not "only the second one,
  // slower"
  const isLeft = group?.signs.has('only') && group.things.every(({ nth }) => nth === undefined)
  const isOfAll = isTold || isLeft || group?.signs.has('refuse') || group?.signs.has('instead of')
  if (sign === 'stop') hearing.sentence += 1
  // "Two videos, one square, for Easter"
  else if (group?.parts.some((part) => part === hearing.near)) hearing.near = group
  if (sign === 'stop' || isOfAll) hearing.near = hearing.ahead
  hearing.nearOffer = hearing.spoken
  setSigns(
    hearing,
    [...hearing.signs].filter((each) => KEPT.has(each)),
  )
}

/** "The mug brighter, the lamp is perfect" praises the lamp alone. */
function hearPraise(at: number, hearing: Hearing) {
  const group = groupHere(hearing)
  const last = group?.runs.at(-1)
  if (!group || !last || group.runs.length < 2 || !isSilent(last)) return group?.signs.add('fine')
  const from = hearing.pieces.findLastIndex(({ is }, place) => place < at && is === 'product')
  group.runs.pop()
  const own = beginGroup(hearing, from)
  own.runs.push(last)
  return own.signs.add('fine')
}

/** "Leave the second one out", but not "a video of the mug, $5 off" */
function isLeftOut(at: number, hearing: Hearing) {
  const { pieces } = hearing
  const last = pieces[at - 1]
  // "A picture with the lamp off"
  if (last?.is === 'product') return signBefore(hearing, at - 1) !== 'with'
  return pieces
    .slice(Math.max(0, at - 4), at)
    .some(({ is, to }) => is === 'thing' && to === last?.to)
}

/** "I need two, the third can go" refuses the third alone. */
function refuse(group: Group, { spoken }: Hearing) {
  const part = group.parts.pop()
  if (part) spoken.groups.push(part)
  return (part ?? group).signs.add('refuse')
}

export function hearSign(sign: Sign, at: number, hearing: Hearing) {
  const { spoken, signs } = hearing
  const group = groupHere(hearing)
  if (sign === 'fine') hearPraise(at, hearing)
  if (sign === 'stop' || sign === 'fine') return hearPause('stop', hearing)
  if (sign === 'pause') return hearPause(sign, hearing)
  if (sign === 'out') return group && isLeftOut(at, hearing) && refuse(group, hearing)
  // "The picture I don't need"
  if (sign === 'unwanted') return group && refuse(group, hearing)
  // "Two videos, one for each" are two, and "another one for each" is one of each.
  if (sign === 'shared') {
    // "One of each is enough" counts what exists already.
    if (!lastGroup(hearing)) hearThing({ slugs: [], count: 1, isBare: true }, at, hearing)
    const last = group ?? lastGroup(hearing)
    return (last?.things.at(-1)?.count ?? 1) < 2 && last?.signs.add('each')
  }
  // "The mug and the lamp together", but not "a video of the mug and a video of the lamp together"
  const names = group?.runs.flatMap((run) => run.names) ?? []
  if (sign === 'together') return names.length > 1 && group?.signs.add('all')
  if (sign === 'all') {
    // "Drop both, and do the vase"
    if (has(hearing, 'refuse') && !group && endsClause(hearing.pieces, at)) {
      beginGroup(hearing, at)
      return setSigns(hearing)
    }
    hearing.near = spoken
    // "One video with both the mug and the vase", "also a picture of all three"
    if (has(hearing, 'of')) return group?.signs.add('each')
    return has(hearing, 'with') && group?.signs.add('all')
  }
  if (group && isBehind(sign, group, hearing, at)) return group.signs.add(sign)
  if (sign === 'also' && !group) spoken.isAlso = true
  // "Two pictures, I mean, and one video"
  if (sign === 'and') signs.delete('correct')
  // "Drop the lamp and do the vase instead"
  if (sign === 'make' && (group?.signs.has('refuse') || signs.has('and'))) signs.delete('refuse')
  hearing.signsFrom ??= at
  return signs.add(sign)
}
