import { html, raw } from 'hono/html'
import { z } from 'zod'
import { DEMO_ACCOUNTS, DEMO_PASSWORD } from '../accounts/demo-accounts.ts'
import type { Service, ServiceModule } from '../module.ts'
import { mark, page } from '../pages/page.ts'
import type { Stored } from '../store/tables.ts'

const SHOWN = 30

/** Replaces only the list of mails, so that the page keeps its scroll position and selection. */
const REFRESH = raw(`<script>
  const letters = document.querySelector('#letters')
  setInterval(async () => {
    const answer = await fetch('/mail').catch(() => null)
    if (!answer?.ok) return
    const fresh = new DOMParser().parseFromString(await answer.text(), 'text/html')
    const next = fresh.querySelector('#letters')
    if (next.dataset.newest !== letters.dataset.newest) {
      letters.replaceChildren(...next.childNodes)
      letters.dataset.newest = next.dataset.newest
    }
  }, 1500)
</script>`)

/** Shows all mails on one page. The service never sends real mails. */
export function createMailModule({ store }: Service): ServiceModule {
  const newestFirst = () => store.all('mails').reverse()

  return {
    name: 'mail',
    records: { edition: 1, tables: ['mails'] },
    pages(app) {
      app.get('/', (context) => context.redirect('/mail'))
      app.get('/mail', (context) => context.html(mailPage(newestFirst().slice(0, SHOWN))))
    },
    controls: {
      mail: {
        about: 'The newest mail, of all or {"to": "an address"}: subject, code, link and way out',
        run(body) {
          const { to } = body(z.object({ to: z.string().optional() }))
          return newestFirst().find((mail) => !to || mail.to === to) ?? null
        },
      },
    },
  }
}

const mailPage = (mails: Stored<'mails'>[]) =>
  page(
    'Mail',
    html`<div class="letters">
        <header>
          ${mark}
          <div>
            <h1>Mail</h1>
            <p class="quiet">The demo service sends nothing. What it would have sent lands here.</p>
          </div>
        </header>
        <details class="letter" ${mails.length > 0 ? '' : 'open'}>
          <summary>Accounts to sign in with</summary>
          <table>
            ${DEMO_ACCOUNTS.map(
              ({ email, name, about }) =>
                html`<tr>
                  <td>${email}</td>
                  <td>${name} ${about}</td>
                </tr>`,
            )}
          </table>
          <p>
            The password is <code>${DEMO_PASSWORD}</code>. The company’s address signs in with a
            code, which lands here.
          </p>
        </details>
        <main id="letters" data-newest="${mails[0]?.id ?? ''}" aria-live="polite">
          ${
            mails.length > 0
              ? mails.map(letter)
              : html`<p class="letter lead">No mail yet. Ask for a code in the application.</p>`
          }
        </main>
      </div>
      ${REFRESH}`,
  )

const letter = ({ to, subject, text, code, link, leave, createdAt }: Stored<'mails'>) =>
  html`<article class="letter">
    <header class="quiet">
      <span>To ${to}</span>
      <time datetime="${createdAt}">${timeOf(createdAt)}</time>
    </header>
    <h2 dir="auto">${subject}</h2>
    <p dir="auto" style="white-space: pre-line">${text}</p>
    ${code ? html`<div class="digits">${code}</div>` : ''}
    ${link ? html`<a class="button" href="${link.path}" target="_blank">${link.label}</a>` : ''}
    ${leave ? html`<p><a class="quiet" href="${leave.path}" target="_blank">${leave.label}</a></p>` : ''}
  </article>`

/** Uses this machine's time zone, because the page is read on the same machine. */
const timeOf = (at: string) => new Date(at).toLocaleTimeString('en', { timeStyle: 'short' })
