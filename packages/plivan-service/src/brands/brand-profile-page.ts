import { html } from 'hono/html'
import { z } from 'zod'
import { pageVisitor, pageToken } from '../accounts/page-visitor.ts'
import type { App, Service } from '../module.ts'
import { mark, notePage, page } from '../pages/page.ts'
import type { Stored } from '../store/tables.ts'

const FIELDS = [
  ['tagline', 'Tagline'],
  ['category', 'Category'],
  ['about', 'Description'],
] as const

const FormSchema = z.record(z.string(), z.string().trim())

/** The name of the hidden input with the value that a field had when the page was opened. */
const openedWith = (field: string) => `opened-${field}`

export const brandProfileUrl = (service: Service, accountId: string) =>
  `${service.url()}/brand-profile/${pageToken(service, 'brand profile', accountId)}`

const GONE = notePage('This page is gone', 'Open it again in the application.')

/** The page of the maker's website on which an organisation edits its brand profile. */
export function brandProfilePage(app: App, service: Service) {
  const { store } = service
  const find = (token: string) => {
    const reader = pageVisitor(service, 'brand profile', token)
    return reader && store.get('organizations', reader.organizationId)
  }

  app.get('/brand-profile/:token', ({ req, html: answer }) => {
    const organization = find(req.param('token'))
    return organization ? answer(profilePage(organization)) : answer(GONE, 404)
  })

  app.post('/brand-profile/:token', async ({ req, html: answer }) => {
    const form = FormSchema.parse(await req.parseBody())
    const organization = find(req.param('token'))
    if (!organization) return answer(GONE, 404)
    // Saves only the fields that were changed here, because a colleague may have changed others
    // since.
    const typed = FIELDS.filter(([field]) => form[field] !== form[openedWith(field)])
    const changes = Object.fromEntries(typed.map(([field]) => [field, form[field]]))
    const brand = { ...organization.brand, ...changes }
    store.commit((change) => change.put('organizations', { ...organization, brand }))
    return answer(notePage('Saved', 'New ads about your shop are written with it.'))
  })
}

const profilePage = ({ name, brand }: Stored<'organizations'>) =>
  page(
    'Brand profile',
    html`<main class="card narrow">
      ${mark}
      <h1>${name}</h1>
      <p class="lead">What your ads say about you is written from this.</p>
      <form method="post">
        ${FIELDS.map(
          ([field, label]) =>
            html`<input type="hidden" name="${openedWith(field)}" value="${brand[field] ?? ''}" />
              <label>${label} <input name="${field}" value="${brand[field] ?? ''}" /></label>`,
        )}
        <button class="main">Save</button>
      </form>
      <p class="quiet" style="margin-top: 16px">
        Upload your logo in the application, in the settings of your account.
      </p>
    </main>`,
  )
