import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import { errorLine, mark, notePage, page } from '../pages/page.ts'
import { wordsOfRefusal } from '../pages/words-of-refusal.ts'
import type { Stored } from '../store/tables.ts'
import {
  beginPeriod,
  type BillingAccount,
  billingOf,
  nextChoice,
  ownerOf,
  periodCents,
} from './billing-account.ts'
import { cardField, cardOf, CardSchema, cardWords, dollars } from './card.ts'
import { planNamed } from './catalogue.ts'

const FormSchema = CardSchema.extend({ act: z.enum(['card', 'cancel', 'keep']) })

/**
 * The secret part of the billing page's address, which is the page's only protection. It changes
 * when the shop gets a new owner.
 */
const tokenOf = ({ secrets, store }: Service, organizationId: string) =>
  secrets.token(`billing ${organizationId} ${ownerOf(store, organizationId)?.id}`)

export const portalUrl = (service: Service, organizationId: string) =>
  `${service.url()}/billing/${tokenOf(service, organizationId)}`

/** The billing page, which shows the card and the invoices, and can cancel the plan. */
export function portalPages(app: App, service: Service) {
  const { store } = service
  const find = (token: string) =>
    store.all('organizations').find(({ id }) => tokenOf(service, id) === token)

  app.get('/billing/:token', ({ req, html: answer }) => {
    const organization = find(req.param('token'))
    if (!organization) return answer(notePage('This page is gone', 'Open it again.'), 404)
    return answer(portalPage(organization, billingOf(store, organization.id)))
  })

  app.post('/billing/:token', async ({ req, html: answer }) => {
    const organization = find(req.param('token'))
    if (!organization) return answer(notePage('This page is gone', 'Open it again.'), 404)
    const form = FormSchema.parse(await req.parseBody())
    const billing = billingOf(store, organization.id)
    try {
      if (form.act === 'card') saveCard(service, organization, form)
      else if (billing.running) {
        const cancelAtPeriodEnd = form.act === 'cancel'
        const running = { ...billing.running, cancelAtPeriodEnd, next: null }
        store.commit((change) => change.put('billingAccounts', { ...billing, running }))
      }
    } catch (refusal) {
      return answer(portalPage(organization, billing, wordsOfRefusal(refusal)))
    }
    const changed = store.get('organizations', organization.id) ?? organization
    return answer(portalPage(changed, billingOf(store, organization.id)))
  })
}

/** Saves a new card and immediately charges an overdue payment to it. */
function saveCard(
  { store }: Service,
  organization: Stored<'organizations'>,
  form: z.output<typeof CardSchema>,
) {
  const card = cardOf(form, ownerOf(store, organization.id)?.id ?? '')
  const billing = { ...billingOf(store, organization.id), card }
  const due = ['past_due', 'unpaid'].includes(organization.subscription?.status ?? '')
  store.commit((change) => {
    const { running } = billing
    if (due && running) beginPeriod(store, change, { organization, billing }, nextChoice(running))
    else change.put('billingAccounts', billing)
  })
}

function portalPage(
  { name, subscription }: Stored<'organizations'>,
  { card, running, invoices }: BillingAccount,
  error?: string,
) {
  const due = ['past_due', 'unpaid'].includes(subscription?.status ?? '')
  return page(
    'Billing',
    html`<main class="letters">
      <header>
        ${mark}
        <div>
          <h1>Billing</h1>
          <p class="quiet">${name}</p>
        </div>
      </header>
      <div class="letter">
        <h2 style="margin: 0">Card</h2>
        <p>${card ? cardWords(card) : 'There is no card yet.'}</p>
        ${due ? html`<p class="error">The last payment did not go through.</p>` : ''}
        <form method="post">
          ${cardField} ${errorLine(error)}
          <button class="main" name="act" value="card">
            ${
              due && running
                ? `Save the card and pay ${dollars(periodCents(nextChoice(running)))}`
                : 'Save the card'
            }
          </button>
        </form>
      </div>
      ${running && !due ? planLetter(running) : ''}
      <div class="letter">
        <h2 style="margin: 0">Invoices</h2>
        ${invoices.length > 0 ? invoiceTable(invoices) : html`<p>None so far.</p>`}
      </div>
    </main>`,
  )
}

type RunningPlan = NonNullable<BillingAccount['running']>

const planName = (id: string) => planNamed(id)?.name ?? id

function planLetter(running: RunningPlan) {
  const { plan, next, cancelAtPeriodEnd } = running
  return html`<div class="letter">
    <h2 style="margin: 0">${planName(plan)}</h2>
    <p>${renewalLine(running)}</p>
    <form method="post">
      ${cancelAtPeriodEnd || next ? html`<button name="act" value="keep">Keep the plan</button>` : ''}
      ${
        cancelAtPeriodEnd
          ? ''
          : html`<button class="plain" name="act" value="cancel">Cancel the plan</button>`
      }
    </form>
  </div>`
}

function renewalLine({ next, periodEnd, cancelAtPeriodEnd }: RunningPlan) {
  const day = dayOf(periodEnd)
  if (cancelAtPeriodEnd) return `Ends on ${day}`
  return next
    ? `Moves to ${planName(next.plan)}, paid by the ${next.interval}, on ${day}`
    : `Renews on ${day}`
}

const invoiceTable = (invoices: BillingAccount['invoices']) =>
  html`<table>
    ${invoices.map(
      ({ title, cents, at }) =>
        html`<tr>
          <td>${dayOf(at)}</td>
          <td>${title}</td>
          <td style="text-align: right">${dollars(cents)}</td>
        </tr>`,
    )}
  </table>`

const dayOf = (iso: string) =>
  new Date(iso).toLocaleDateString('en-US', { month: 'long', day: 'numeric', year: 'numeric' })
