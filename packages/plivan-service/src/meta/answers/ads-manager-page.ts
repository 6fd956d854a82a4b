import { html } from 'hono/html'
import type { App, Service } from '../../module.ts'
import { type Html, page } from '../../pages/page.ts'
import { accountNow } from '../account/account-now.ts'
import { type AdAccount, findAdAccount } from '../account/meta-world.ts'
import { knownAssets } from '../connection/own-world.ts'

const PATH = '/adsmanager/manage/campaigns'

/**
 * Simulates Meta's page for an ad account. Without an account in the address, the page asks for
 * one.
 */
export const adsManagerPage = (app: App, { store }: Service) =>
  app.get(PATH, ({ req, html: answer }) => {
    const known = [...new Set(knownAssets(store).flatMap(({ adAccounts }) => adAccounts))]
    const adAccount = findAdAccount(known, req.query('act') ?? '')
    if (!adAccount) return answer(sheet('Choose an ad account', known.map(accountLine)))
    const { campaigns, adSets } = accountNow(store, adAccount)
    const lines = [...campaigns.values()].map(({ id, name, on }) => {
      const count = [...adSets.values()].filter(({ campaignId }) => campaignId === id).length
      return line(name, `${on ? 'On' : 'Off'}, ad sets: ${count}`)
    })
    return answer(sheet(adAccount.name, lines))
  })

const sheet = (title: string, lines: Html[]) =>
  page(
    title,
    html`<main class="letters">
      <section class="letter">
        <h1>${title}</h1>
        <table>
          ${lines}
        </table>
        <p class="quiet">The demo service plays Meta’s Ads Manager. Nothing can be changed here.</p>
      </section>
    </main>`,
  )

const accountLine = ({ id, name, currency }: AdAccount) =>
  line(html`<a href="${PATH}?act=${id}">${name}</a>`, currency)

const line = (name: Html | string, words: string) =>
  html`<tr>
    <td>${name}</td>
    <td>${words}</td>
  </tr>`
