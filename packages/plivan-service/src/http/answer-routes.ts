import { SERVER_ROUTES } from '@plivan/contract/routes.ts'
import type { Context } from 'hono'
import type { z } from 'zod'
import type { App, Call, OpenCall, Params, ServiceModule } from '../module.ts'
import { readJson } from './read-json.ts'
import { refuse } from './refuse.ts'

/** Identifies the account that makes the call, or refuses the call. */
type WhoCalls = (request: Request) => Pick<Call, 'session' | 'account' | 'organization'>

type Answer<Kind> = (call: Kind & Params<string>) => unknown

/** Registers the modules' routes with the application. */
export function answerRoutes(app: App, modules: ServiceModule[], whoCalls: WhoCalls) {
  const forAll = collect<OpenCall>(modules, ({ openRoutes }) => openRoutes)
  const forMembers = collect<Call>(modules, ({ routes }) => routes)
  // Paths without parameters come first, so that "/api/flows/results" is not read as a flow's id.
  const byRank = [...SERVER_ROUTES].sort((a, b) => paramCount(a.template) - paramCount(b.template))

  for (const { method, template } of byRank) {
    const open = forAll.get(`${method} ${template}`)
    const closed = forMembers.get(`${method} ${template}`)

    app.on(method, template, async (context) => {
      if (open) return toResponse(await open(await openCall(context)))
      const caller = whoCalls(context.req.raw)
      if (!closed) return refuse('NOT_FOUND', 'The demo service has nothing here.')
      return toResponse(await closed({ ...(await openCall(context)), ...caller }))
    })
  }
}

const paramCount = (template: string) => template.split('/:').length

function collect<Kind>(
  modules: ServiceModule[],
  routesOf: (module: ServiceModule) => Record<string, Answer<Kind>> | undefined,
) {
  const answers = new Map<string, Answer<Kind>>()
  for (const module of modules) {
    for (const [name, answer] of Object.entries(routesOf(module) ?? {})) {
      if (answers.has(name)) throw new Error(`${module.name} answers ${name} a second time`)
      answers.set(name, answer)
    }
  }
  return answers
}

async function openCall(context: Context) {
  const { req } = context
  const sent = req.header('content-type')?.includes('json') ? await readJson(req.raw) : undefined
  return {
    request: req.raw,
    param: (name: string) => req.param(name) ?? '',
    query: <Schema extends z.ZodType>(schema: Schema) => parseOrRefuse(schema, req.query()),
    body: <Schema extends z.ZodType>(schema: Schema) => parseOrRefuse(schema, sent),
  }
}

/** Refuses a value that does not fit its schema, and names the first wrong field. */
export function parseOrRefuse<Schema extends z.ZodType>(
  schema: Schema,
  value: unknown,
): z.output<Schema> {
  const read = schema.safeParse(value, {
    // Only a text that is too long is the operator's mistake. All other errors are the page's own.
    error: (issue) =>
      issue.code === 'too_big' && issue.origin === 'string'
        ? `Write ${Number(issue.maximum).toLocaleString('en-US')} characters at most.`
        : undefined,
  })
  if (read.success) return read.data
  const issues = read.error.issues.map(({ path, message }) => ({ path: path.join('.'), message }))
  const [first] = issues
  return refuse('VALIDATION', first?.message ?? 'Something is missing.', {
    ...(first?.path && { field: first.path }),
    issues,
  })
}

function toResponse(answer: unknown) {
  if (answer instanceof Response) return answer
  if (answer === undefined) return new Response(null, { status: 204 })
  const text = JSON.stringify(answer)
  // The compression skips short answers and needs the length to recognise them.
  const length = String(Buffer.byteLength(text))
  return new Response(text, {
    headers: { 'content-type': 'application/json', 'content-length': length },
  })
}
