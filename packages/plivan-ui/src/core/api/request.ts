import {
  fillSegments,
  findRoute,
  type RouteName,
  type RouteParams,
} from '@plivan/contract/routes.ts'
import type { z } from 'zod'
import { isUnanswered } from '../actions/action-result.ts'
import { isUnreadableAnswer, PlivanApiError } from '../errors/api-error.ts'
import { call } from '../transport/call.ts'
import { queryString, type QueryValue } from './query.ts'
import { readAnswer } from './read-answer.ts'

interface Sent {
  query?: Readonly<Record<string, QueryValue>>
  body?: unknown
  headers?: Record<string, string>
  signal?: AbortSignal | undefined
}

type ParamsOf<Name extends RouteName> = Name extends `${string} ${infer Template}`
  ? RouteParams<Template>
  : never

/** A route with ":name" segments requires `params`. */
type SentTo<Name extends RouteName> = keyof ParamsOf<Name> extends never
  ? [sent?: Sent]
  : [sent: Sent & { params: ParamsOf<Name> }]

/** Sends a request to a known route and returns the unchecked answer. */
export function request<Name extends RouteName>(name: Name, ...[sent]: SentTo<Name>) {
  return send(name, sent)
}

/** Sends a request and checks the answer against its schema. */
export async function ask<Schema extends z.ZodType, Name extends RouteName>(
  schema: Schema,
  name: Name,
  ...[sent]: SentTo<Name>
): Promise<z.output<Schema>> {
  return readAnswer(schema, await send(name, sent), name)
}

/**
 * Waits for a change and recovers from a lost answer. If the answer cannot be read, the change was
 * made, and `look` reads the result. If no answer came, `isMade` decides from what `look` found.
 */
export async function recoverAnswer<Value>(
  change: Promise<Value>,
  look: () => Promise<Value | undefined>,
  isMade?: (found: Value) => boolean,
) {
  try {
    return await change
  } catch (error) {
    const isCertain = isUnreadableAnswer(error)
    if (!isCertain && !(isMade && isUnanswered(error))) throw error
    const found = await look().catch(() => undefined)
    if (found === undefined || !(isCertain || isMade?.(found))) throw error
    return found
  }
}

/** Like `recoverAnswer`, but for a new record: it was created if `find` finds it. */
export const recoverCreated = <Value>(
  change: Promise<Value>,
  find: () => Promise<Value | undefined>,
) => recoverAnswer(change, find, () => true)

/** Path prefixes of the data that a sample replaces. Requests that change such data are refused. */
let replaced: readonly string[] = []
/** The answers that the sample gives instead of the server, by route name. */
let answers: SampleAnswers = {}

/** If a function returns undefined, the server answers instead. */
export type SampleAnswers = Readonly<Record<string, (body: unknown) => unknown>>

/**
 * Isolates a sample from the server's data: refuses changes below the paths in `areas`, and answers
 * the routes in `own` without the server.
 */
export const isolateSample = (areas: readonly string[], own: SampleAnswers) => {
  replaced = areas
  answers = own
}

const SAMPLE_ONLY = 'This is the sample shop, so nothing outside it changes.'

function send(
  name: string,
  {
    params = {},
    query = {},
    body,
    headers,
    signal,
  }: Sent & { params?: Record<string, string | number> } = {},
) {
  const own = answers[name]?.(body)
  if (own !== undefined) return Promise.resolve(own)
  const [method = '', template = ''] = name.split(' ')
  const path = fillSegments(template, params) + queryString(query)
  // Not every POST is a change: some only ask a question.
  if (findRoute(method, path)?.write && replaced.some((area) => path.startsWith(area))) {
    return Promise.reject(new PlivanApiError('FORBIDDEN', 403, SAMPLE_ONLY))
  }
  return call(path, {
    method,
    ...(body !== undefined && { body }),
    ...(headers && { headers }),
    ...(signal && { signal }),
  })
}
