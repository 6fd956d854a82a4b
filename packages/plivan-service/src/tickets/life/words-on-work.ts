import { isThanks, wantsNothing } from '../../reading/loose-answers.ts'

/** Only such words give up what is there. "A video of the mug" asks for something beside it. */
export const takesPlace = (text: string) => /\b(?:instead|start over)\b/i.test(text)

/** "Thank you" and "never mind" change nothing of it. */
export const leavesAll = (text: string) => isThanks(text) || wantsNothing(text)

/** "How long is it?" asks for something else. */
export const asksWhen = (text: string) =>
  /\bwhen\b|\bhow (?:much longer|long (?:will|does|until|till))\b/i.test(text)
