import { num } from '../../lib/figures.ts'

/** The texts of the bar that approves a plan or results. */
export const APPROVAL_COPY = {
  makes: (what: string, of: string) => (of ? `Make ${what} of ${of}` : `Make ${what}`),
  products: (count: number) => `${count} products`,
  run: 'Run this plan',
  framesFirst: 'You see the key frames before the videos are made.',
  press: { plan: 'Approve and run', run: 'Run it', continue: 'Continue', again: 'Try again' },
  approveAll: 'Approve all',
  change: 'Or say what to change',
  more: 'More about this plan',
  later: 'Decide later',
  putOff: 'You decide on this plan later.',
  decideNow: 'Decide now',
  allowAlways: 'Approve, and always from now on',
  paid: 'Already paid for',
  started: 'It is on its way',
  changed: 'The plan has just been changed, so nothing was started. Look at the new one first.',
  notEnough: (credits: number) =>
    `This needs ${num(credits)} credits, which is more than you have.`,
}
