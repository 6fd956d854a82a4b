import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import { page } from '../pages/page.ts'
import { resubscribe, leave, readUnsubscribes } from './flow-people.ts'

const ADDRESS = '/letters/leave'
const QuerySchema = z.object({ shop: z.string(), to: z.string(), key: z.string() })

const keyOf = ({ secrets }: Service, shop: string, to: string) =>
  secrets.token(`leave ${shop} ${to}`)

/**
 * Returns the link for unsubscribing from a shop's emails or texts. It appears only in the
 * recipient's own messages.
 */
export function unsubscribePath(service: Service, shop: string, to: string) {
  const query = new URLSearchParams({ shop, to, key: keyOf(service, shop, to) })
  return `${ADDRESS}?${query.toString()}`
}

/** Opening the link unsubscribes the person immediately. The page then offers to undo it. */
export function unsubscribePage(app: App, service: Service) {
  const { store, now } = service
  app.on(['GET', 'POST'], ADDRESS, (context) => {
    const { shop = '', to = '', key } = QuerySchema.safeParse(context.req.query()).data ?? {}
    const organization = store.get('organizations', shop)
    if (!organization || key !== keyOf(service, shop, to)) return context.notFound()
    const stays = context.req.method === 'POST'
    const isOut = readUnsubscribes(store, shop)(to, now())
    if (stays) store.commit((change) => resubscribe(store, change, shop, to))
    else if (!isOut) store.commit((change) => leave(change, shop, to))
    const kind = to.includes('@') ? 'letter' : 'text'
    return context.html(
      stays ? resubscribedPage(organization.name) : unsubscribedPage(organization.name, kind),
    )
  })
}

const unsubscribedPage = (shop: string, kind: 'letter' | 'text') =>
  page(
    shop,
    html`<main class="card narrow">
      <h1>You have left</h1>
      <p class="lead">${shop} sends you no ${kind} any more.</p>
      <form method="post"><button class="plain">I want to stay after all</button></form>
    </main>`,
  )

const resubscribedPage = (shop: string) =>
  page(
    shop,
    html`<main class="card narrow">
      <h1>Good to have you back</h1>
      <p class="lead">${shop} writes to you as before.</p>
    </main>`,
  )
