import { html } from 'hono/html'
import { DEMO_ACCOUNTS, DEMO_PASSWORD } from '../accounts/demo-accounts.ts'
import { errorLine, mark, page, type Html } from './page.ts'

export type SignInStep = { error?: string } & (
  | { step: 'choose'; email?: string }
  | { step: 'password' | 'name'; email: string }
  | { step: 'code'; email: string; challenge: string }
)

/** How the browser returns to the application after the sign-in. */
interface WayBack {
  /** The port on which the application listens. */
  port: number
  /** The application's own secret, without which it accepts no code. */
  secret: string
}

export const signInPage = (back: WayBack, state: SignInStep) =>
  page(
    'Sign in to Zorvel Marketing',
    html`<div class="card wide">
      <main>
        ${mark} ${stepOf(back, state)}
        <p class="quiet foot">
          This is the demo service on your own machine. The accounts’ password is
          <code>${DEMO_PASSWORD}</code>, and codes land on the
          <a href="/mail" target="_blank">mail page</a>.
        </p>
      </main>
      ${SHOWCASE}
    </div>`,
  )

function stepOf(back: WayBack, state: SignInStep): Html {
  switch (state.step) {
    case 'choose':
      return chooseStep(back, state.email, state.error)
    case 'password':
      return html`<h1>Welcome back</h1>
        <p class="lead">${state.email}</p>
        <form method="post" action="/desktop/sign-in">
          ${wayBack(back)} ${keptEmail(state.email)}
          <label for="password">Password</label>
          <input
            id="password"
            name="password"
            type="password"
            autocomplete="current-password"
            required
            autofocus
          />
          ${errorLine(state.error)}
          <button class="main">Sign in</button>
        </form>
        <form method="post" action="/desktop/sign-in">
          ${wayBack(back)} ${keptEmail(state.email)}
          <button class="plain" name="by" value="code">Send me a code instead</button>
        </form>
        <p style="margin-top: 10px">
          <a href="/forgot-password?e=${encodeURIComponent(state.email)}">Forgot your password?</a>
        </p>`
    case 'name':
      return html`<h1>Nice to meet you</h1>
        <p class="lead">There is no account for ${state.email} yet. Make one?</p>
        <form method="post" action="/desktop/sign-in">
          ${wayBack(back)} ${keptEmail(state.email)}
          <label for="name">Your name</label>
          <input id="name" name="name" autocomplete="name" required autofocus />
          ${errorLine(state.error)}
          <button class="main">Send me a code</button>
        </form>`
    case 'code':
      return html`<h1>Check your email</h1>
        <p class="lead">We sent a code to ${state.email}.</p>
        <form method="post" action="/desktop/sign-in">
          ${wayBack(back)} ${keptEmail(state.email)}
          <input type="hidden" name="challenge" value="${state.challenge}" />
          <label for="code">Six digits</label>
          <input
            id="code"
            class="code"
            name="code"
            inputmode="numeric"
            autocomplete="one-time-code"
            maxlength="7"
            required
            autofocus
          />
          ${errorLine(state.error)}
          <button class="main">Sign in</button>
        </form>
        <p style="margin-top: 16px">
          <a href="/desktop/sign-in?port=${back.port}&secret=${encodeURIComponent(back.secret)}"
            >Use another address</a
          >
        </p>`
  }
}

const wayBack = ({ port, secret }: WayBack) =>
  html`<input type="hidden" name="port" value="${port}" />
    <input type="hidden" name="secret" value="${secret}" />`

const keptEmail = (email: string) => html`<input type="hidden" name="email" value="${email}" />`

const chooseStep = (back: WayBack, email = '', error?: string) =>
  html`<h1>Choose an account</h1>
    <p class="lead">Each sees the application from another side.</p>
    <form class="accounts" method="post" action="/desktop/sign-in">
      ${wayBack(back)}
      ${DEMO_ACCOUNTS.map(
        (account) =>
          html`<button name="account" value="${account.email}">
            <span class="face">${account.name.replace(/[^A-Z]/g, '')}</span>
            <span
              ><b>${account.name}</b> ${account.about}<br /><span class="quiet"
                >${account.email}</span
              ></span
            >
          </button>`,
      )}
    </form>
    <div class="or">or</div>
    <form method="post" action="/desktop/sign-in" style="margin-top: 14px">
      ${wayBack(back)}
      <div class="row">
        <input
          name="email"
          type="email"
          value="${email}"
          placeholder="Another email address"
          aria-label="Email address"
          autocomplete="email"
          required
        />
        <button>Next</button>
      </div>
      ${errorLine(error)}
    </form>`

const SHOWCASE = html`<aside class="pane">
  <div class="media">
    <img src="/art/candle.webp" alt="A photo of a candle" />
    <video
      src="/art/candle.mp4"
      poster="/art/candle-still.webp"
      aria-label="The video made of it"
      autoplay
      muted
      loop
      playsinline
    ></video>
  </div>
  <div>
    <h2>One photo is enough</h2>
    <p class="lead">
      Show us the product once. We write, film and cut the ads, and you keep the ones you like.
    </p>
  </div>
</aside>`
