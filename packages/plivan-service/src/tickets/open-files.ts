import { refuse } from '../http/refuse.ts'
import { followResults } from '../library/follow-results.ts'
import type { Change, Store } from '../store/store.ts'
import { type Input, applyInput } from './life/apply-input.ts'
import { rollUp } from './life/round.ts'
import type { News, Turn } from './life/turn.ts'
import type { Shop } from './shop.ts'
import type { TicketFile } from './ticket-file.ts'

export type OpenFiles = ReturnType<typeof openFiles>

const QUIET = new Set(['message.sent', 'variants.reviewed'])
/** Progress events. They do not make an operator's copy of the ticket out of date. */
const BY_ITSELF = new Set(['execution.progress', 'execution.queue_moved'])

/**
 * Holds the tickets that one commit changes, collects their events, and updates a chat whenever one
 * of its jobs has changed.
 */
export function openFiles(
  store: Store,
  change: Change,
  /** The organisation's products, and the material for results. */
  shopOf: (organizationId: string) => Shop,
  from: string,
) {
  let at = from
  const files = new Map<string, TicketFile>()
  const library = followResults(store)
  const told: (() => void)[] = []
  const all = () => [
    ...files.values(),
    ...store.all('tickets').filter((file) => !files.has(file.id)),
  ]

  const get = (id: string): TicketFile =>
    files.get(id) ??
    store.get('tickets', id) ??
    refuse('NOT_FOUND', 'This chat is not there any more.')

  function jobsOf({ jobs }: TicketFile) {
    if (jobs.length === 0) return []
    const wanted = new Set(jobs.map(({ remoteId }) => remoteId))
    return all()
      .filter(({ remoteId }) => wanted.has(remoteId))
      .sort((a, b) => a.number - b.number)
  }

  const parentOf = ({ parentRemoteId }: TicketFile) =>
    parentRemoteId === null ? undefined : all().find(({ remoteId }) => remoteId === parentRemoteId)

  /** All jobs of the same round if the ticket is one of them, otherwise only the ticket. */
  function runsBeside(id: string) {
    const file = get(id)
    const jobs = jobsOf(parentOf(file) ?? file)
    return jobs.some((job) => job.id === id) ? jobs : [file]
  }

  function keepAlone({ file, news }: Turn) {
    const isChange = news.some(({ type }) => !BY_ITSELF.has(type))
    const revision = (store.get('tickets', file.id)?.revision ?? 0) + 1
    files.set(file.id, isChange ? { ...file, lastChange: revision } : file)
    const shop = shopOf(file.organizationId)
    library.follow({ file, chat: parentOf(file) ?? file, shop, at })
    // The pages do not reload the board after these events, so another event is sent that makes
    // them do so.
    const isQuiet = isChange && news.every(({ type }) => QUIET.has(type))
    const moved: News[] = isQuiet ? [{ type: 'ticket.reordered', message: file.title }] : []
    const now = at
    for (const entry of [...news, ...moved]) {
      told.push(() => change.emit(file.organizationId, { ...entry, ticketId: file.id }, now))
    }
  }

  /** Keeps a changed ticket. If it is a job, its chat is updated too. */
  function keep(turn: Turn) {
    keepAlone(turn)
    const parent = parentOf(turn.file)
    if (!parent?.jobs.some(({ remoteId }) => remoteId === turn.file.remoteId)) return
    // A job may end later than the verdict that ended it, and the chat sorts its entries by time.
    const endedAt = turn.file.execution.finishedAt ?? at
    const summed = rollUp(parent, jobsOf(parent), endedAt)
    if (summed.news.length > 0) keepAlone(summed)
  }

  return {
    at: () => at,
    /** Moves the time of the following changes forward. */
    wait(ms: number) {
      at = new Date(Date.parse(at) + ms).toISOString()
    },
    get,
    jobsOf,
    parentOf,
    runsBeside,
    lastNumber: (organizationId: string) =>
      all().reduce(
        (last, file) =>
          file.organizationId === organizationId ? Math.max(last, file.number) : last,
        0,
      ),
    keep,
    shopOf,
    happen: (id: string, input: Input) =>
      keep(applyInput(get(id), input, at, shopOf(get(id).organizationId))),

    /** Keeps a chat together with its new jobs. */
    keepWithJobs({ parent, turns }: { parent: TicketFile; turns: Turn[] }) {
      files.set(parent.id, parent)
      for (const turn of turns) keepAlone(turn)
      keepAlone(rollUp(parent, jobsOf(parent), at))
    },
    /** Stores all changed tickets and sends their events. */
    store() {
      for (const file of files.values()) change.put('tickets', file, at)
      library.store(change)
      for (const tell of told) tell()
      return [...files.values()]
    },
  }
}
