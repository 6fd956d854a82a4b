import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import { errorLine, mark, notePage, page } from '../pages/page.ts'
import { wordsOfRefusal } from '../pages/words-of-refusal.ts'
import { type BillingAccount, billingOf, restOfPlan } from './billing-account.ts'
import { cardField, cardOf, CardSchema, cardWords, dollars } from './card.ts'
import { CREDIT_PRICES, planNamed } from './catalogue.ts'
import { type Checkout, payCheckout } from './checkout.ts'

const FormSchema = CardSchema.extend({ act: z.enum(['pay', 'cancel']).default('pay') })

/** The payment pages for plans and credits. */
export function payPages(app: App, service: Service) {
  const { store } = service

  /** Returns the saved card if it belongs to the payer. */
  function cardFor({ organizationId, payerId }: Checkout) {
    const { card } = billingOf(store, organizationId)
    return card?.holderId === payerId ? card : null
  }

  /**
   * Says what happens to the current plan, which is already paid for, when the new one replaces it.
   */
  function presentPlan({ organizationId, buys }: Checkout) {
    const organization = store.get('organizations', organizationId)
    const rest = organization && restOfPlan(store, organization)
    if (!rest || buys.kind === 'credits') return null
    const kept =
      rest.all > 0 && `, whose ${rest.all.toLocaleString('en-US')} unused credits stay yours`
    return `It takes the place of your present plan${kept || ''}.`
  }

  /** Returns the purchase, cancelled if its payer has left the organisation. */
  function checkoutAt(id: string): Checkout | undefined {
    const checkout = store.get('checkouts', id)
    const payer = checkout && store.get('accounts', checkout.payerId)
    const hasLeft = payer?.organizationId !== checkout?.organizationId
    return checkout?.state === 'open' && hasLeft ? { ...checkout, state: 'cancelled' } : checkout
  }

  app.get('/pay/:id', ({ req, html: answer }) => {
    const checkout = checkoutAt(req.param('id'))
    if (checkout?.state !== 'open') return answer(closedPage(checkout))
    return answer(payPage(checkout, cardFor(checkout), presentPlan(checkout)))
  })

  app.post('/pay/:id', async ({ req, html: answer }) => {
    const checkout = checkoutAt(req.param('id'))
    if (checkout?.state !== 'open') return answer(closedPage(checkout))
    const form = FormSchema.parse(await req.parseBody())
    // Cancelling stores nothing, so the page can be reopened and paid later.
    if (form.act === 'cancel') return answer(closedPage(checkout))
    const held = cardFor(checkout)
    try {
      const card = held && !held.declines && !form.number ? held : cardOf(form, checkout.payerId)
      store.commit((change) => payCheckout(service, change, checkout, card))
    } catch (refusal) {
      return answer(payPage(checkout, null, presentPlan(checkout), wordsOfRefusal(refusal)))
    }
    return answer(closedPage({ ...checkout, state: 'paid' }))
  })
}

function wordsOf({ buys, cents }: Checkout) {
  if (buys.kind === 'credits') {
    const title = `${buys.credits.toLocaleString('en-US')} credits`
    return {
      title,
      lead: `${videosFrom(buys.credits)}. Credits you buy never expire and stay yours on any plan.`,
      price: dollars(cents),
      paid: `Your ${title} are in`,
    }
  }
  const { name = buys.plan, credits = 0 } = planNamed(buys.plan) ?? {}
  return {
    title: name,
    lead: `${credits.toLocaleString('en-US')} credits a month. ${videosFrom(credits)}. Starts today and renews each ${buys.interval} until you cancel.`,
    price: `${dollars(cents)} a ${buys.interval}`,
    paid: `You’re on ${name}`,
  }
}

const videosFrom = (credits: number) =>
  `Enough for about ${Math.floor(credits / CREDIT_PRICES.video)} videos`

function payPage(
  checkout: Checkout,
  card: BillingAccount['card'],
  presentPlan: string | null,
  error?: string,
) {
  const { title, lead, price } = wordsOf(checkout)
  return page(
    `Pay for ${title}`,
    html`<main class="card narrow">
      ${mark}
      <p class="quiet">Zorvel Marketing</p>
      <h1>${title}</h1>
      <p class="lead">${lead} ${presentPlan}</p>
      <p style="margin-top: 20px; font-size: 32px; line-height: 38px; font-weight: 600">${price}</p>
      <form method="post">
        ${
          card && !card.declines
            ? html`<p class="lead">${cardWords(card)}</p>
                <p class="quiet">No money moves here.</p>`
            : cardField
        }
        ${errorLine(error)}
        <button class="main" name="act" value="pay">Pay ${dollars(checkout.cents)}</button>
      </form>
      <form method="post">
        <button class="plain" name="act" value="cancel">Cancel and go back</button>
      </form>
    </main>`,
  )
}

function closedPage(checkout: Checkout | undefined) {
  if (checkout?.state === 'paid') {
    const sum = dollars(checkout.cents)
    return notePage(wordsOf(checkout).paid, `You paid ${sum}. Go back to Zorvel Marketing.`)
  }
  return notePage('Nothing was paid', 'Go back to Zorvel Marketing, where all is as it was.')
}
