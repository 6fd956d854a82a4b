import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import { mark, notePage, page } from '../pages/page.ts'
import { connectionsOf, type ShopConnections } from './shop-connections.ts'

const OFFERS = {
  meta: { name: 'Meta', text: 'Publish ads to your ad account and read their numbers.' },
  shopify: { name: 'Shopify', text: 'Read the products and orders of your shop.' },
}

const FormSchema = z.object({ id: z.enum(['meta', 'shopify']), act: z.enum(['on', 'off']) })

/** The browser has no session here, so the address contains a token of the organisation. */
const tokenOf = ({ secrets }: Service, organizationId: string) =>
  secrets.token(`connections ${organizationId}`)

export const connectionsUrl = (service: Service, organizationId: string) =>
  `${service.url()}/connections/${tokenOf(service, organizationId)}`

/** The web page on which a shop connects its accounts at other services. */
export function connectionsPages(app: App, service: Service) {
  const { store } = service
  const find = (token: string) =>
    store.all('organizations').find(({ id }) => tokenOf(service, id) === token)

  app.on(['GET', 'POST'], '/connections/:token', async ({ req, html: answer }) => {
    const organization = find(req.param('token'))
    if (!organization) return answer(notePage('This page is gone', 'Open it again.'), 404)
    if (req.method === 'POST') {
      const { id, act } = FormSchema.parse(await req.parseBody())
      const changed = { ...connectionsOf(store, organization.id), [id]: act === 'on' }
      store.commit((change) => change.put('connections', changed))
    }
    return answer(connectionsPage(organization.name, connectionsOf(store, organization.id)))
  })
}

const connectionsPage = (name: string, connected: ShopConnections) =>
  page(
    'Connections',
    html`<main class="letters">
      <header>
        ${mark}
        <div>
          <h1>Connections</h1>
          <p class="quiet">${name}</p>
        </div>
      </header>
      ${offerLetter('meta', connected.meta)} ${offerLetter('shopify', connected.shopify)}
    </main>`,
  )

const offerLetter = (id: keyof typeof OFFERS, on: boolean) =>
  html`<form class="letter" method="post">
    <h2 style="margin: 0">${OFFERS[id].name}</h2>
    <p>${on ? 'Connected. You can go back to the application.' : OFFERS[id].text}</p>
    <input type="hidden" name="id" value="${id}" />
    <p style="margin-top: 16px">
      ${
        on
          ? html`<button class="plain" name="act" value="off">Disconnect</button>`
          : html`<button name="act" value="on">Connect ${OFFERS[id].name}</button>`
      }
    </p>
  </form>`
