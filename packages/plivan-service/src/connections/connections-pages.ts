import { html } from 'hono/html'
import { z } from 'zod'
import { pageVisitor, pageToken } from '../accounts/page-visitor.ts'
import type { AdAccount } from '../meta/account/meta-world.ts'
import {
  adAccountOf,
  hasLostAccess,
  type MetaLink,
  usualLink,
} from '../meta/connection/meta-link.ts'
import { assetsOf } from '../meta/connection/own-world.ts'
import type { App, Service } from '../module.ts'
import { type Html, mark, notePage, page } from '../pages/page.ts'
import { connectionsOf } from './shop-connections.ts'

const FormSchema = z.object({
  id: z.enum(['meta', 'shopify']),
  act: z.enum(['on', 'off']),
  /** The chosen ad account, if the form is about Meta. */
  adAccount: z.string().optional(),
})

export const connectionsUrl = (service: Service, accountId: string) =>
  `${service.url()}/connections/${pageToken(service, 'connections', accountId)}`

/** The web page for connecting a shop with other services. */
export function connectionsPages(app: App, service: Service) {
  const { store, now } = service
  app.on(['GET', 'POST'], '/connections/:token', async ({ req, html: answer }) => {
    const reader = pageVisitor(service, 'connections', req.param('token'))
    const organization = reader && store.get('organizations', reader.organizationId)
    if (!organization) return answer(notePage('This page is gone', 'Open it again.'), 404)
    const { id, name } = organization
    const held = store.get('metaLinks', id)
    const assets = assetsOf(service, id)
    const chosen = ({ adAccount }: z.output<typeof FormSchema>) =>
      assets.adAccounts.find((account) => account.id === adAccount)?.id
    if (req.method === 'POST') {
      const form = FormSchema.parse(await req.parseBody())
      const on = form.act === 'on'
      store.commit((change) => {
        if (form.id === 'shopify') {
          change.put('connections', { ...connectionsOf(store, id), shopify: on })
        } else if (on) {
          const link = usualLink(id, change.at, assets, chosen(form))
          const { businessId, pageId, pixelId, readableIds } = held ?? link
          const isReadable = readableIds.includes(link.adAccountId)
          change.put('metaLinks', {
            ...link,
            businessId,
            pageId,
            pixelId,
            ...(isReadable && { readableIds }),
          })
        } else change.remove('metaLinks', id)
      })
    }
    const meta = metaLetter(store.get('metaLinks', id), assets.adAccounts, now())
    const shopify = shopifyLetter(connectionsOf(store, id).shopify)
    return answer(connectionsPage(name, [meta, shopify]))
  })
}

const connectionsPage = (name: string, letters: Html[]) =>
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
      ${letters}
    </main>`,
  )

function metaLetter(link: MetaLink | undefined, accounts: readonly AdAccount[], now: number) {
  if (link && !hasLostAccess(link, now)) {
    const text = `Connected with ${adAccountOf(link).name}. You can go back to the application.`
    return letter('meta', 'Meta', text, disconnect)
  }
  const text = link
    ? 'Meta no longer accepts our access. Your ads keep running. Connect again to see and change them.'
    : 'Publish ads to your ad account and read their numbers.'
  return letter(
    'meta',
    'Meta',
    text,
    html`<label for="adAccount">Ad account</label>
      <select id="adAccount" name="adAccount">
        ${accounts.map(
          ({ id, name, currency }) =>
            html`<option value="${id}" ${id === link?.adAccountId ? 'selected' : ''}>
              ${name} (${currency})
            </option>`,
        )}
      </select>
      ${connect(link ? 'Reconnect Meta' : 'Connect Meta')}`,
  )
}

const shopifyLetter = (on: boolean) =>
  on
    ? letter('shopify', 'Shopify', 'Connected. You can go back to the application.', disconnect)
    : letter('shopify', 'Shopify', 'Read the orders of your shop.', connect('Connect Shopify'))

const letter = (id: string, name: string, text: string, actions: Html) =>
  html`<form class="letter" method="post">
    <h2 style="margin: 0">${name}</h2>
    <p>${text}</p>
    <input type="hidden" name="id" value="${id}" />
    ${actions}
  </form>`

const connect = (label: string) =>
  html`<p style="margin-top: 16px"><button name="act" value="on">${label}</button></p>`

const disconnect = html`<p style="margin-top: 16px">
  <button class="plain" name="act" value="off">Disconnect</button>
</p>`
