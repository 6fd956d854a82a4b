import { queuePlace } from '../../lib/words.ts'

/** The texts of a run that waits for its turn. A title explains the short text of the same name. */
export const WAITING_COPY = {
  pending: (position: number | null) =>
    position === null ? 'Waiting to start' : queuePlace(position),
  pendingTitle: 'Waiting for a free place',
  pendingPlanner: 'Waiting for the planner',
  pendingPlannerTitle: 'The planner is busy. This starts by itself.',
  pendingBehindOwn: 'Next in line',
  pendingBehindOwnTitle: 'Starts when your other work is done',
  pendingMeta: 'Waiting for Meta',
  checkingAgainNow: 'checking again now',
  checkingAgainSoon: 'checking again in less than a minute',
  checkingAgainIn: (minutes: number) => `checking again in ${minutes} min`,
  metaTry: (attempt: number, of: number) => `(try ${attempt} of ${of})`,
  executing: 'Running',
}
