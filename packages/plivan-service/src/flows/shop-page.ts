import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import {
  NEW_SIGNUP_FORM,
  OFFER_BUTTONS,
  type SignupForm,
  StoredSignupFormSchema,
} from '@plivan/contract/records/signup-form.ts'
import { html, raw } from 'hono/html'
import { z } from 'zod'
import { storefrontOf } from '../connections/storefront.ts'
import type { App, Service } from '../module.ts'
import type { Html } from '../pages/page.ts'
import { slotId } from '../state/state-slots.ts'
import { signUp } from './sign-up.ts'

const WEEK_MS = 7 * 24 * 60 * 60_000

const PostSchema = z.object({
  email: z.email().toLowerCase(),
  phone: z
    .string()
    .transform((typed) => typed.replaceAll(/[\s-]/g, ''))
    .pipe(z.string().regex(/^(?:\+[1-9]\d{1,14})?$/))
    .default(''),
})

/** The shop's own website, with the sign-up form as configured in the application. */
export function shopPage(app: App, service: Service) {
  const { store, media } = service
  const picture = media.addressOf('brand/website-home.webp').replace(MEDIA_ORIGIN, '')

  /**
   * The request does not say which shop is meant, so this is the shop of the account that signed in
   * last.
   */
  function shopNow() {
    const session = store.all('sessions').findLast(({ ended }) => !ended)
    const account = session && store.get('accounts', session.accountId)
    return account && store.get('organizations', account.organizationId)
  }

  app.on(['GET', 'POST'], ['/shop', '/shop/*'], async ({ req, html: answer }) => {
    const organization = shopNow()
    if (!organization) return answer(website(picture))
    const stored = store.get('stateSlots', slotId(organization.id, 'signupForm'))?.value
    const form = StoredSignupFormSchema.safeParse(stored).data?.form ?? NEW_SIGNUP_FORM
    if (req.method === 'POST') {
      const typed = PostSchema.safeParse(await req.parseBody())
      if (!typed.success) {
        return answer(website(picture, popup(form, true), showing(form, service.now(), true)), 400)
      }
      signUp(service, organization, typed.data)
      return answer(website(picture, THANKS, REMEMBERED))
    }
    const { formEnabled } = storefrontOf(store, organization.id)
    return answer(
      formEnabled ? website(picture, popup(form), showing(form, service.now())) : website(picture),
    )
  })
}

const popup = ({ headline, offer, phone }: SignupForm, isWrong = false) =>
  html`<form method="post" action="/shop" class="popup">
    <button type="button" class="close" aria-label="Close">×</button>
    <h1 dir="auto">${headline}</h1>
    <p>One letter a month, and new things first${phone ? ', by text too if you like' : ''}.</p>
    <input type="email" name="email" aria-label="Your email" placeholder="Your email" required />
    ${
      phone
        ? html`<input name="phone" aria-label="Your phone" placeholder="Your phone, with +" />`
        : ''
    }
    ${isWrong ? html`<p role="alert">Check what you have typed.</p>` : ''}
    <button>${OFFER_BUTTONS[offer]}</button>
    <small>Leave any time.</small>
  </form>`

const THANKS = html`<div class="popup" role="status">
  <h1>Thank you</h1>
  <p>From now on you hear of new things first.</p>
</div>`

const STYLE = raw(`
* { box-sizing: border-box; margin: 0; } [hidden] { display: none !important; }
body { background: #f4f1ea; color: #1d2a22; font: 15px/22px Georgia, serif; }
body > img { display: block; width: 100%; max-width: 1440px; margin: auto; }
.shade { position: fixed; inset: 0; display: grid; place-items: center; background: rgb(20 24 20 / 42%); }
.popup { position: relative; display: grid; gap: 14px; width: 380px; padding: 32px; border-radius: 16px; background: #fff; text-align: center; box-shadow: 0 24px 80px rgb(0 0 0 / 30%); }
h1 { font-size: 24px; line-height: 30px; font-weight: 500; }
input { height: 44px; padding: 0 14px; border: 1px solid #cfcabd; border-radius: 8px; font: inherit; }
button { height: 44px; border: 0; border-radius: 8px; background: #1f3a2b; color: #fff; font: inherit; cursor: pointer; }
.close { position: absolute; top: 8px; right: 8px; width: 32px; height: 32px; background: none; color: #6a7068; font-size: 20px; }
small { color: #6a7068; } [role=alert] { color: #a02c2c; }
`)

const REMEMBERED = 'localStorage.signedUp = 1'

/**
 * Shows the form at the time chosen in the shop's settings, or immediately if the visitor has to
 * correct an entry. The visitor's browser remembers whether the form was closed or submitted.
 */
const showing = ({ show, hide, again }: SignupForm, now: number, isWrong = false) => {
  const seconds = /After (\d+)/.exec(show)?.[1]
  return `
  const shade = document.querySelector('.shade')
  const show = () => {
    const { signedUp, closedAt } = localStorage
    const isClosed = closedAt && !(${again} && ${now} - closedAt >= ${WEEK_MS})
    shade.hidden = Boolean(isClosed || (${hide} && signedUp))
  }
  shade.querySelector('.close').onclick = () => {
    shade.hidden = true
    localStorage.closedAt = ${now}
  }
  shade.hidden = ${!isWrong}
  ${!isWrong && seconds ? `setTimeout(show, ${seconds}000)` : ''}
  ${!isWrong && /leaving/.test(show) ? `document.documentElement.onmouseleave = show` : ''}`
}

const website = (picture: string, over?: Html, script = '') =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>Fern &amp; Ember</title>
        <style>
        ${STYLE}
      </style>
      </head>
      <body>
        <img src="${picture}" alt="Fern &amp; Ember, small things for slow evenings" />
        ${over ? html`<main class="shade">${over}</main>` : ''}
        <script>
          ${raw(script)}
        </script>
      </body>
    </html>`
