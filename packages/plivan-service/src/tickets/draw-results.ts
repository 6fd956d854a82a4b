import type { PhotoFilmJob } from '../films/film-job.ts'
import { FilmProblem } from '../films/film-problem.ts'
import type { FilmStudio } from '../films/film-studio.ts'
import { runDrawingQueue } from '../films/run-drawing-queue.ts'
import type { DrawnFile } from '../media/made/made-files.ts'
import type { Service } from '../module.ts'
import { drawnSize } from '../orders/drawn-creative.ts'
import type { Stored } from '../store/tables.ts'
import { heldAtFailure } from './held-credits.ts'
import { creativeOf } from './life/renders.ts'
import { stepId } from './schedule.ts'
import { isInFlight } from './ticket-file.ts'
import type { TicketOffice } from './ticket-office.ts'
import { workOfRun } from './work.ts'

const FAILED = 'The videos could not be drawn.'

interface Undrawn {
  ticket: Stored<'tickets'>
  name: string
  order: DrawnFile
}

/** Draws the films that runs make from photos. A run waits for each of them and then continues. */
export function resultDrawing(office: TicketOffice, studio: FilmStudio) {
  const { service, shopOf, work } = office
  const { store, files } = service

  /** The next file to draw for a ticket. A result's still is drawn before its film. */
  function undrawnFor(ticket: Stored<'tickets'> | undefined): Undrawn | undefined {
    if (!ticket || !isInFlight(ticket)) return undefined
    const next = ticket.variants.find(({ status }) => status === 'rendering')
    const job = workOfRun(ticket)
    if (!next || !(job?.order || job?.changed)) return undefined
    const { poster, url } = creativeOf(next, job, shopOf(ticket.organizationId))
    for (const address of next.step === 'video' ? [poster, url] : [poster]) {
      const undrawn = files.undrawnAt(address)
      if (undrawn) return { ticket, ...undrawn }
    }
    return undefined
  }

  async function draw({ ticket: { id }, name, order }: Undrawn, dropped: AbortSignal) {
    try {
      await studio.draw(name, jobFor(service, order), dropped)
      // Wakes the ticket, which may be resting or already waiting for this file.
      store.commit((change) =>
        change.put('steps', { id: stepId({ id }), kind: 'ticket', subject: id, dueAt: change.at }),
      )
    } catch (error) {
      if (dropped.aborted) return
      const isKnown = error instanceof FilmProblem
      if (!isKnown) console.error(`A film of ${id} could not be drawn`, error)
      const why = isKnown ? error.message : FAILED
      store.commit((change) =>
        work(change, (desk) => {
          const creditsHeld = heldAtFailure(desk.get(id))
          const failure = {
            failureCode: 'not_finished',
            failureCause: 'service_error',
            ...(creditsHeld > 0 && { creditsHeld }),
          } as const
          desk.happen(id, { do: 'fail', failure, why })
        }),
      )
    }
  }

  return {
    isAwaited: (id: string) => undrawnFor(store.get('tickets', id)) !== undefined,
    start: () =>
      runDrawingQueue<Undrawn>({
        store,
        first() {
          const all = store.all('tickets').flatMap((ticket) => undrawnFor(ticket) ?? [])
          // Stills are quick, and the operator waits to approve them.
          return all.find(({ order }) => order.part !== 'film') ?? all[0]
        },
        isWanted: ({ ticket, name }) => undrawnFor(store.get('tickets', ticket.id))?.name === name,
        draw,
      }),
  }
}

/** The page that draws loads its sources from this service. */
function jobFor(
  { files }: Service,
  { photo, music, shape, side, ...order }: DrawnFile,
): PhotoFilmJob {
  const pathOf = (address: string) => new URL(address).pathname
  return {
    media: 'photo film',
    ...order,
    ...drawnSize({ shape, side }),
    photo: photo && pathOf(files.addressOf(photo)),
    music: music && pathOf(files.shopAddressOf(`music/${music}.m4a`)),
  }
}
