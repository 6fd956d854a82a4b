import { html } from 'hono/html'
import { parseOrRefuse } from '../http/answer-routes.ts'
import { readJson } from '../http/read-json.ts'
import { refuse } from '../http/refuse.ts'
import type { App, ServiceModule } from '../module.ts'
import { mark, page } from '../pages/page.ts'

/** Serves the modules' control calls and the page that lists them. */
export function openControlDoor(app: App, modules: ServiceModule[]) {
  const controls = new Map(modules.flatMap((module) => Object.entries(module.controls ?? {})))

  app.get('/control', (context) =>
    context.html(
      page(
        'Control door',
        html`<main class="letters">
          <header>
            ${mark}
            <h1>Control door</h1>
          </header>
          <div class="letter">
            <p>For tests and demonstrations: POST with a JSON body.</p>
            <table>
              ${[...controls].map(
                ([path, { about }]) =>
                  html`<tr>
                    <td><code>/control/${path}</code></td>
                    <td>${about}</td>
                  </tr>`,
              )}
            </table>
          </div>
        </main>`,
      ),
    ),
  )

  app.post('/control/*', async ({ req }) => {
    const control = controls.get(req.path.slice('/control/'.length))
    if (!control) return refuse('NOT_FOUND', 'There is no such control. See /control for the list.')
    const sent = (await readJson(req.raw)) ?? {}
    const answer = await control.run((schema) => parseOrRefuse(schema, sent))
    return answer === undefined ? new Response(null, { status: 204 }) : Response.json(answer)
  })
}
