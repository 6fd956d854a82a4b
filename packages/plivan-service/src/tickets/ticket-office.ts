import type { Call, Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { expectTicket, snapshotOf } from './answers.ts'
import { type Desk, type DeskOptions, openDesk } from './desk.ts'
import { restOf, schedule, stepId } from './schedule.ts'
import { openShop } from './shop.ts'

export type TicketOffice = ReturnType<typeof openTicketOffice>

/** Where calls about tickets come in. */
export function openTicketOffice(service: Service) {
  const { store, media } = service
  const shop = openShop(media)
  let pace = 1

  function work<Result>(
    change: Change,
    task: (desk: Desk) => Result,
    options?: Omit<DeskOptions, 'pace'>,
  ) {
    const desk = openDesk(service, shop, change, { pace, ...options })
    const result = task(desk)
    desk.done()
    return result
  }

  /** Tells a new story in such a way that it ends now, since nothing may happen in the future. */
  function tellUpToNow(change: Change, story: (desk: Desk) => void) {
    const rehearsal = openDesk(service, shop, change, { pace, at: change.at })
    story(rehearsal)
    const began = 2 * Date.parse(change.at) - Date.parse(rehearsal.at())
    work(change, story, { at: new Date(began).toISOString() })
  }

  /** Does something to the ticket that a call names, and answers the ticket as it then is. */
  function act(
    call: Call & { param: (name: 'id') => string },
    task: (desk: Desk, file: Stored<'tickets'>, change: Change) => void,
  ) {
    const file = expectTicket(store.get('tickets', call.param('id')), call)
    store.commit((change) => work(change, (desk) => task(desk, file, change)))
    return snapshotOf(service, call, file.id)
  }

  /** Lets the work of the first records begin, so that whoever comes first sees it move. */
  function wake({ organization }: Pick<Call, 'organization'>) {
    const asleep = store
      .all('tickets')
      .filter(
        (file) =>
          file.organizationId === organization.id &&
          restOf(file) !== undefined &&
          !store.get('steps', stepId(file)),
      )
    if (asleep.length === 0) return
    store.commit((change) => {
      for (const file of asleep) schedule(change, file, pace)
    })
  }

  /** How fast all work goes from here on: 10 for ten times as fast. */
  const setPace = (next: number) => {
    pace = next
  }

  return { service, shop, work, tellUpToNow, act, wake, setPace }
}
