import { type Before, SECONDS_MAX, SECONDS_MIN, type Wishes } from '../../orders/order.ts'
import type { Told } from '../groups/group.ts'
import { linesAfter } from '../lines-after.ts'
import type { Stretch } from '../pieces.ts'

/** Returns the possible length that is closest to the requested one. */
const possible = (seconds: number) =>
  Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, Math.round(seconds)))

const secondsAfter = ({ times = 1, plus = 0 }: Stretch, seconds: number) =>
  possible(seconds * times + plus)

/** Merges wishes in the order they were made. `before` gives the previous state. */
export const wishesOf = (said: readonly Told[], before: Before): Wishes =>
  Object.assign(
    {},
    ...said.map(({ wishes, stretch, lines }) => ({
      ...(stretch && { seconds: secondsAfter(stretch, before.seconds) }),
      ...wishes,
      ...(wishes.seconds !== undefined && { seconds: possible(wishes.seconds) }),
      ...(lines.length > 0 && linesAfter(lines, before)),
    })),
  )
