import { creditsOf, spendCredits } from '../billing/credits.ts'
import { refuse } from '../http/refuse.ts'
import type { Change, Store } from '../store/store.ts'
import { leftOutIn, unusedOf } from './held-credits.ts'
import { stoppedJobs } from './life/round.ts'
import { withTally } from './life/tally.ts'
import type { OpenFiles } from './open-files.ts'
import { type TicketFile, withRun } from './ticket-file.ts'

/**
 * All that tickets pay and get back within one commit. A run remembers in `paid` what it was paid with;
 * a chat pays for its jobs, which remember their own part.
 */
export function openPurse(
  store: Store,
  change: Change,
  files: OpenFiles,
  /** First records are from earlier days. They were never charged for. */
  isPast: boolean,
) {
  /** Credits that runs gave back. They are booked with the tickets, which a rehearsal never stores. */
  const returned: (() => void)[] = []

  /** What this commit has charged so far, which the store does not know yet. */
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

  /** Returns what the runs of a chat still hold. Whoever goes on with them pays for that again. */
  function refund(id: string) {
    // What is left out costs its price from now on, also where nothing was paid for it.
    const unused = [files.get(id), ...files.jobsOf(files.get(id))].filter(
      (run) => unusedOf(run) > 0 || leftOutIn(run).some((place) => !run.passedOn?.includes(place)),
    )
    if (unused.length === 0) return
    spend(files.get(id), -unused.reduce((sum, run) => sum + unusedOf(run), 0))
    for (const run of unused) {
      // What was left out is paid again on its own, and not to go on with the others.
      const rest = { ...run, passedOn: [...(run.passedOn ?? []), ...leftOutIn(run)] }
      const given = { creditsReturned: unusedOf(rest) || null, creditsHeld: null }
      const paid = (run.paid ?? 0) - unusedOf(run)
      files.keep({ file: withTally(withRun({ ...rest, paid }, given)), news: [] })
    }
    const chat = files.get(id)
    if (chat.jobs.length === 0) return
    const creditsReturned = stoppedJobs(chat, files.jobsOf(chat)).reduce(
      (sum, job) => sum + (job.execution.creditsReturned ?? 0),
      0,
    )
    files.keep({ file: withRun(chat, { creditsReturned, creditsHeld: null }), news: [] })
  }

  /** Takes what a run gives back as it fails. */
  function takeBack(run: TicketFile, credits: number) {
    if (credits === 0) return
    const payer = payerOf(run)
    const at = files.at()
    returned.push(() => {
      // Without its charge, a line of the first records would be a gift.
      if (isPast) spendCredits(change, payer, credits, at)
      spendCredits(change, payer, -credits, at)
    })
  }

  /** Books what runs gave back. */
  function close() {
    for (const book of returned) book()
  }

  return { balanceFor, spend, expectCredits, refund, takeBack, close }
}
