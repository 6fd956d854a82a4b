import { html } from 'hono/html'
import { STYLE } from './style.ts'

export type Html = ReturnType<typeof html>

/** A page for the system browser. It loads nothing from other servers. */
export const page = (title: string, content: Html) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <meta name="referrer" content="same-origin" />
        <title>${title}</title>
        <link rel="icon" href="/art/application.svg" />
        <style>
        ${STYLE}
      </style>
      </head>
      <body>
        ${content}
      </body>
    </html>`

export const mark = html`<img class="mark" src="/art/application.svg" alt="Zorvel Marketing" />`

/** A page with a single message, such as "You can go back to the application". */
export const notePage = (title: string, text: string) =>
  page(
    title,
    html`<main class="card narrow">
      ${mark}
      <h1>${title}</h1>
      <p class="lead">${text}</p>
    </main>`,
  )

export const errorLine = (error?: string) =>
  error ? html`<p class="error" role="alert">${error}</p>` : ''
