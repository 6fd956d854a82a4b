import { setTimeout as delay } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { ERROR_CODES } from '@plivan/contract/error-codes.ts'
import { findRoute } from '@plivan/contract/routes.ts'
import type { Context, Next } from 'hono'
import { z } from 'zod'
import { failure } from './refuse.ts'

const common = {
  /**
   * A route such as "GET /api/tickets/:id", a route without its method for all methods, or any
   * path.
   */
  route: z.string(),
  /** How many times the fault occurs. If omitted, it occurs until the faults are cleared. */
  times: z.int().min(1).optional(),
}
const afterBytes = z.int().min(0).default(0)

export const FaultSchema = z.discriminatedUnion('kind', [
  z.object({
    ...common,
    kind: z.literal('refuse'),
    code: z.enum(ERROR_CODES).default('INTERNAL'),
    message: z.string().default('The demo service was told to refuse this.'),
    details: z.record(z.string(), z.json()).optional(),
  }),
  z.object({ ...common, kind: z.literal('slow'), ms: z.int() }),
  z.object({ ...common, kind: z.literal('page'), status: z.int().min(200).max(599).default(502) }),
  /** Stops sending after this many bytes, but keeps the connection open. */
  z.object({ ...common, kind: z.literal('hang'), afterBytes }),
  /**
   * Closes the connection after this many bytes of the answer. The request itself is still
   * processed.
   */
  z.object({ ...common, kind: z.literal('cut'), afterBytes }),
])

type Fault = z.infer<typeof FaultSchema>
export type Faults = ReturnType<typeof createFaults>

/** Makes answers fail on purpose, for tests and demonstrations. */
export function createFaults() {
  let faults: Fault[] = []
  const underWay = new Set<{ names: string[]; drop: () => void }>()

  function take(names: string[]) {
    const fault = faults.find(({ route }) => names.includes(route))
    if (fault?.times !== undefined && --fault.times === 0) {
      faults = faults.filter((other) => other !== fault)
    }
    return fault
  }

  return {
    add: (fault: Fault) => faults.push(fault),
    clear: () => (faults = []),
    /** Closes the open connections of a route, such as event streams. */
    drop(route: string) {
      for (const request of underWay) if (request.names.includes(route)) request.drop()
    },

    spoil: async (context: Context<{ Bindings: HttpBindings }>, next: Next) => {
      const { incoming, outgoing } = context.env
      const names = namesOf(context.req.method, context.req.path)
      const request = { names, drop: () => incoming.socket.destroy() }
      underWay.add(request)
      outgoing.once('close', () => underWay.delete(request))

      const fault = take(names)
      switch (fault?.kind) {
        case undefined:
          return next()
        case 'refuse':
          return failure(fault.code, fault.message, fault.details)
        case 'slow':
          await delay(fault.ms)
          return next()
        case 'page':
          return new Response('<!doctype html><title>Gateway</title><h1>Bad gateway</h1>', {
            status: fault.status,
            headers: { 'content-type': 'text/html' },
          })
        case 'hang':
          await next()
          context.res = await stopAfter(context.res, fault.afterBytes, () => {})
          return
        case 'cut':
          await next()
          context.res = await stopAfter(context.res, fault.afterBytes, request.drop)
      }
    },
  }
}

function namesOf(method: string, path: string) {
  const template = findRoute(method, path)?.template ?? path
  return [`${method} ${template}`, template, path]
}

const FLUSH_MS = 50

/**
 * Sends only the first bytes of an answer, then keeps the client waiting. With zero bytes, not even
 * the headers are sent.
 */
async function stopAfter(answer: Response, bytes: number, then: () => void) {
  let left = bytes
  const silence = new Promise<never>(() => {})
  async function stop() {
    await delay(FLUSH_MS)
    then()
    return silence
  }
  if (bytes === 0 || !answer.body) return stop()
  const part = new TransformStream<Uint8Array, Uint8Array>({
    async transform(chunk, controller) {
      if (left > 0) controller.enqueue(chunk.subarray(0, left))
      left -= chunk.length
      if (left <= 0) await stop()
    },
  })
  return new Response(answer.body.pipeThrough(part), answer)
}
