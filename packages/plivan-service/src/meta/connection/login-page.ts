import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../../module.ts'
import { notePage, page } from '../../pages/page.ts'
import { type MetaLogin, refusalOf } from './login-attempt.ts'
import { CHANGE_ADS } from './meta-link.ts'

const FormSchema = z.object({
  answer: z.enum(['continue', 'refuse']),
  /** Present only if the checkbox is ticked. */
  changeAds: z.string().optional(),
})

export const loginUrl = (service: Service, login: MetaLogin) =>
  `${service.url()}/meta/login/${login.id}`

/** Simulates Meta's login page in the system browser. */
export function loginPage(app: App, service: Service) {
  const { store, now } = service

  app.on(['GET', 'POST'], '/meta/login/:id', async ({ req, html: answer }) => {
    const login = store.get('metaLogins', req.param('id'))
    if (!login || refusalOf(login, now())?.cause === 'failed') {
      return answer(notePage('This login has expired', 'Start it again in the application.'), 410)
    }
    if (req.method === 'GET')
      return answer(login.state === 'waiting' ? askPage(login) : endPage(login))

    const form = FormSchema.parse(await req.parseBody())
    const ended: MetaLogin = {
      ...login,
      state: form.answer === 'continue' ? 'done' : 'denied',
      missingPermissions: form.changeAds ? [] : [CHANGE_ADS],
    }
    store.commit((change) => change.put('metaLogins', ended))
    return answer(endPage(ended))
  })
}

const endPage = ({ state }: MetaLogin) =>
  state === 'done'
    ? notePage('You are logged in', 'Go back to Zorvel Marketing to continue.')
    : notePage('Nothing was connected', 'You can start again in Zorvel Marketing at any time.')

const askPage = ({ person }: MetaLogin) =>
  page(
    'Log in with Meta',
    html`<main class="card narrow">
      <h1>Continue as ${person}?</h1>
      <p class="lead">Zorvel Marketing asks for access to your ad accounts and Pages.</p>
      <form method="post">
        ${permission('Read your ads and their numbers')}
        ${permission('Make, change and pause ads', 'changeAds')}
        <button class="main" name="answer" value="continue">Continue</button>
        <button class="plain" style="margin-top: 16px" name="answer" value="refuse">Not now</button>
      </form>
      <p class="quiet foot">The demo service plays this page. No data goes to Meta.</p>
    </main>`,
  )

/** Renders the checkbox of a permission. A permission without a name cannot be refused. */
const permission = (words: string, name?: string) =>
  html`<label class="row" style="align-items: center">
    <input
      type="checkbox"
      style="flex: none; width: 18px; height: 18px"
      ${name ? html`name="${name}"` : 'disabled'}
      checked
    />
    ${words}
  </label>`
