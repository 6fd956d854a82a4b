import { creditsOf, spendCredits } from '../billing/credits.ts'
import { refuse } from '../http/refuse.ts'
import type { Change, Store } from '../store/store.ts'
import { leftOutIn, unusedCreditsOf } from './held-credits.ts'
import { stoppedJobs } from './life/round.ts'
import { withTally } from './life/tally.ts'
import type { OpenFiles } from './open-files.ts'
import { isInFlight, type TicketFile, withRun } from './ticket-file.ts'

/**
 * Books all credits that tickets pay and get back within one commit. A run stores in `paid` what it
 * has cost. A chat pays for its jobs, each of which stores its own share.
 */
export function openPurse(
  store: Store,
  change: Change,
  files: OpenFiles,
  /**
   * True for a story in the past, such as that of a first record. Its runs were never charged for.
   */
  isPast: boolean,
) {
  /**
   * The bookings of credits that runs gave back. They are only made when the tickets are stored, so
   * a rehearsal books nothing.
   */
  const returned: (() => void)[] = []

  /** What this commit has charged so far. The store does not include it yet. */
  const charged = new Map<string, number>()

  const balanceFor = ({ organizationId }: TicketFile) =>
    isPast
      ? Infinity
      : creditsOf(store, organizationId).balance - (charged.get(organizationId) ?? 0)

  function payerOf(file: TicketFile) {
    const { id: chatId, organizationId, title } = files.parentOf(file) ?? file
    return { chatId, organizationId, title }
  }

  function spend(file: TicketFile, credits: number) {
    if (credits === 0 || isPast) return
    const { organizationId } = file
    charged.set(organizationId, (charged.get(organizationId) ?? 0) + credits)
    spendCredits(change, payerOf(file), credits, files.at())
  }

  /** Charges the credits, or refuses the call when there are not enough. */
  function expectCredits(id: string, credits: number) {
    if (credits === 0) return
    const file = files.get(id)
    const balance = balanceFor(file)
    if (balance < credits) {
      const details = { cause: 'not_enough_credits', credits, needed: credits }
      refuse('CONFLICT', `This costs ${credits} credits and you have ${balance}.`, details)
    }
    spend(file, credits)
    const paid = file.jobs.length > 0 ? 0 : (file.paid ?? 0) + credits
    files.keep({ file: { ...file, paid }, news: [] })
  }

  /**
   * Returns the credits that the runs of a chat still hold. Continuing these runs costs the same
   * credits again.
   */
  function refund(id: string) {
    // Includes runs with skipped key frames, even if they hold no credits: from now on, each of
    // those videos is charged at its own price.
    const unused = [files.get(id), ...files.jobsOf(files.get(id))].filter(
      (run) =>
        unusedCreditsOf(run) > 0 || leftOutIn(run).some((place) => !run.passedOn?.includes(place)),
    )
    if (unused.length === 0) return
    spend(files.get(id), -unused.reduce((sum, run) => sum + unusedCreditsOf(run), 0))
    for (const run of unused) {
      // A video whose key frame was skipped is paid for on its own, and not as a part of continuing
      // the run.
      const rest = { ...run, passedOn: [...(run.passedOn ?? []), ...leftOutIn(run)] }
      const given = { creditsReturned: unusedCreditsOf(rest) || null, creditsHeld: null }
      const paid = (run.paid ?? 0) - unusedCreditsOf(run)
      files.keep({ file: withTally(withRun({ ...rest, paid }, given)), news: [] })
    }
    const chat = files.get(id)
    // The chat itself has not stopped while one of its jobs still waits for the operator.
    if (chat.jobs.length === 0 || isInFlight(chat)) return
    const creditsReturned = stoppedJobs(chat, files.jobsOf(chat)).reduce(
      (sum, job) => sum + (job.execution.creditsReturned ?? 0),
      0,
    )
    files.keep({ file: withRun(chat, { creditsReturned, creditsHeld: null }), news: [] })
  }

  /** Records the credits that a failing run gives back. */
  function takeBack(run: TicketFile, credits: number) {
    if (credits === 0) return
    const payer = payerOf(run)
    const at = files.at()
    returned.push(() => {
      // Runs in the past were never charged for, so a return without a charge would be a gift.
      if (isPast) spendCredits(change, payer, credits, at)
      spendCredits(change, payer, -credits, at)
    })
  }

  /** Books the credits that runs gave back. */
  function close() {
    for (const book of returned) book()
  }

  return { balanceFor, spend, expectCredits, refund, takeBack, close }
}
