import { z } from 'zod'
import type { Control } from '../../module.ts'

/** A simulated failure at Meta. */
const TrickSchema = z.object({
  next: z.enum(['publish', 'video', 'turn-on', 'pause', 'budget', 'ad-set']),
  /** How many calls of this kind succeed before the failure. */
  after: z.int().min(0).default(0),
  reason: z.string().default('Meta is busy. Try again later'),
})

type Trick = z.infer<typeof TrickSchema>

export type Tricks = ReturnType<typeof createTricks>

/** Lets tests and demonstrations choose what Meta refuses next. */
export function createTricks() {
  const waiting: Trick[] = []

  const control: Control = {
    about:
      'Meta refuses what comes {"next"}, with a "reason": "publish" an ad, "turn-on" or "pause" an ad, change a "budget", "video" for one that is still being read, "ad-set" for a campaign that is made without one. With {"after": 1} the next one passes, and the second is refused. By itself it refuses ads that promise a “miracle” or lead to the shop’s name with another ending, and keeps headlines in capitals from running',
    run: (body) => void waiting.push(body(TrickSchema)),
  }

  return {
    control,
    /** Returns the reason if this call should fail. */
    take(next: Trick['next']) {
      const trick = waiting.find((one) => one.next === next)
      if (!trick) return undefined
      trick.after -= 1
      if (trick.after >= 0) return undefined
      waiting.splice(waiting.indexOf(trick), 1)
      return trick.reason
    },
  }
}
