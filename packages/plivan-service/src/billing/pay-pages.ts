import { html } from 'hono/html'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import { errorLine, mark, notePage, page } from '../pages/page.ts'
import { wordsOfRefusal } from '../pages/words-of-refusal.ts'
import { type BillingAccount, billingOf } from './billing-account.ts'
import { cardField, cardOf, CardSchema, cardWords, dollars } from './card.ts'
import { planNamed } from './catalogue.ts'
import { type Checkout, payCheckout } from './checkout.ts'

const FormSchema = CardSchema.extend({ act: z.enum(['pay', 'cancel']).default('pay') })

/** The pages on which plans and credits are paid. */
export function payPages(app: App, service: Service) {
  const { store } = service

  app.get('/pay/:id', ({ req, html: answer }) => {
    const checkout = store.get('checkouts', req.param('id'))
    if (checkout?.state !== 'open') return answer(closedPage(checkout))
    return answer(payPage(checkout, billingOf(store, checkout.organizationId).card))
  })

  app.post('/pay/:id', async ({ req, html: answer }) => {
    const checkout = store.get('checkouts', req.param('id'))
    if (checkout?.state !== 'open') return answer(closedPage(checkout))
    const form = FormSchema.parse(await req.parseBody())
    if (form.act === 'cancel') {
      store.commit((change) => change.put('checkouts', { ...checkout, state: 'cancelled' }))
      return answer(closedPage({ ...checkout, state: 'cancelled' }))
    }
    const { card: held } = billingOf(store, checkout.organizationId)
    try {
      const card = held && !held.declines && !form.number ? held : cardOf(form)
      store.commit((change) => payCheckout(service, change, checkout, card))
    } catch (refusal) {
      return answer(payPage(checkout, null, wordsOfRefusal(refusal)))
    }
    return answer(closedPage({ ...checkout, state: 'paid' }))
  })
}

function wordsOf({ buys, cents }: Checkout) {
  if (buys.kind === 'credits') {
    return {
      title: `${buys.credits.toLocaleString('en-US')} credits`,
      lead: 'They never expire and stay yours on any plan.',
      price: dollars(cents),
      paid: 'They are in your account already.',
    }
  }
  const { name = buys.plan, credits = 0 } = planNamed(buys.plan) ?? {}
  return {
    title: name,
    lead: `${credits.toLocaleString('en-US')} credits a month. Renews each ${buys.interval} until you cancel.`,
    price: `${dollars(cents)} a ${buys.interval}`,
    paid: 'Everything is open now.',
  }
}

function payPage(checkout: Checkout, card: BillingAccount['card'], error?: string) {
  const { title, lead, price } = wordsOf(checkout)
  return page(
    `Pay for ${title}`,
    html`<main class="card narrow">
      ${mark}
      <p class="quiet">Zorvel Marketing</p>
      <h1>${title}</h1>
      <p class="lead">${lead}</p>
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
    const { title, paid } = wordsOf(checkout)
    return notePage(`${title}: paid`, `${paid} Go back to Zorvel Marketing.`)
  }
  return notePage('Nothing was paid', 'Go back to Zorvel Marketing, where all is as it was.')
}
