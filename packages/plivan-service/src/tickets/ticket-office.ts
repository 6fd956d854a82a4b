import { creditsOf } from '../billing/credits.ts'
import { brandFacts, houseOf } from '../brands/house.ts'
import { hasStill, openingsMade } from '../library/stored-item.ts'
import { campaignsForChats, insightsForChats } from '../meta/answers/insights-for-chats.ts'
import type { Call, Service } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import { rulesFor } from '../settings/standing-rules.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { expectTicket, snapshotOf } from './answers.ts'
import { type Desk, type DeskOptions, openDesk } from './desk.ts'
import { ideasFor } from './life/material.ts'
import { timeToNextStep, schedule, stepId } from './schedule.ts'
import { openShop, readMaterial, type Shop } from './shop.ts'
import { isInFlight } from './ticket-file.ts'
import { workOfRun } from './work.ts'

export type TicketOffice = ReturnType<typeof openTicketOffice>

/** The stills of everything that is being made, which the Library may not list yet. */
const stillsInWork = (store: Store, organizationId: string, shop: Shop) =>
  store
    .all('tickets')
    .filter((file) => file.organizationId === organizationId && isInFlight(file))
    .flatMap((file) => workOfRun(file) ?? [])
    .flatMap((work) => ideasFor(work, shop).map(({ poster }) => poster))

/** Opens a desk for each call or step that changes tickets. */
export function openTicketOffice(service: Service) {
  const { store, media } = service
  const material = readMaterial(media)
  let pace = 1

  /** Reads the products of each organisation at most once for each commit. */
  function openShops(isPast = false) {
    const shops = new Map<string, Shop>()
    return function shopOf(organizationId: string): Shop {
      const shop =
        shops.get(organizationId) ??
        openShop(material, productsOf(store, organizationId), {
          house: houseOf(service, organizationId),
          houseOf: (slug) => houseOf(service, organizationId, slug),
          campaigns: () => campaignsForChats(service, organizationId),
          insights: (at) => insightsForChats(service, organizationId, at),
          balance: () => creditsOf(store, organizationId).balance,
          about: brandFacts(service, organizationId),
          made: (product) => (isPast ? [] : openingsMade(store, organizationId, product)),
          isMade: ({ poster }) =>
            !isPast &&
            (hasStill(store, organizationId, poster) ||
              stillsInWork(store, organizationId, shopOf(organizationId)).includes(poster)),
          rules: (product) => rulesFor(store, organizationId, product),
          photoAddressOf: service.files.addressOf,
          isPast,
        })
      shops.set(organizationId, shop)
      return shop
    }
  }

  function work<Result>(
    change: Change,
    task: (desk: Desk) => Result,
    options?: Omit<DeskOptions, 'pace'>,
  ) {
    const desk = openDesk(service, openShops(options?.at !== undefined), change, {
      pace,
      ...options,
    })
    const result = task(desk)
    desk.done()
    return result
  }

  /**
   * Plays a story twice: first to learn how long it takes, then with a start time that makes it end
   * now.
   */
  function tellUpToNow<Result>(change: Change, story: (desk: Desk) => Result) {
    const rehearsal = openDesk(service, openShops(true), change, { pace, at: change.at })
    story(rehearsal)
    const began = 2 * Date.parse(change.at) - Date.parse(rehearsal.at())
    return work(change, story, { at: new Date(began).toISOString() })
  }

  /** Changes the ticket that a call names, and returns the changed ticket. */
  function act(
    call: Call & { param: (name: 'id') => string },
    task: (desk: Desk, file: Stored<'tickets'>, change: Change) => void,
  ) {
    const file = expectTicket(store.get('tickets', call.param('id')), call)
    store.commit((change) => work(change, (desk) => task(desk, file, change)))
    return snapshotOf(service, call, file.id)
  }

  /**
   * Starts the work of the first records only when the board is first read, so that the operator
   * sees it happen.
   */
  function wake({ organization }: Pick<Call, 'organization'>) {
    const asleep = store
      .all('tickets')
      .filter(
        (file) =>
          file.organizationId === organization.id &&
          timeToNextStep(file) !== undefined &&
          !store.get('steps', stepId(file)),
      )
    if (asleep.length === 0) return
    store.commit((change) => {
      for (const file of asleep) schedule(change, file, pace)
    })
  }

  /** Sets the speed of all further work: 10 means ten times as fast. */
  const setPace = (next: number) => {
    pace = next
  }

  /** The organisation's products and material, as they are now. */
  const shopOf = (organizationId: string) => openShops()(organizationId)

  return { service, shopOf, work, tellUpToNow, act, wake, setPace }
}
