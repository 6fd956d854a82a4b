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

/** Sends a request to a route of the table and returns the unchecked answer. */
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
 * For a change whose answer may hold less than the page needs, or nothing. The server has made it, so
 * that `look` reads there what it led to. When the answer got lost, `isMade` tells by what is there
 * whether the server has made the change.
 */
export async function orLook<Value>(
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

/** For something new, which the server has made if `find` finds it there. */
export const orFind = <Value>(change: Promise<Value>, find: () => Promise<Value | undefined>) =>
  orLook(change, find, () => true)

/** Where routes begin that change what a sample replaces on the pages. */
let replaced: readonly string[] = []
/** What the sample tells in the place of the server, by the route's name. */
let answers: SampleAnswers = {}

/** Undefined leaves the answer to the server. */
export type SampleAnswers = Readonly<Record<string, (body: unknown) => unknown>>

/** Keeps the server's data out of a sample: those areas do not change, and these reads answer here. */
export const keepApart = (areas: readonly string[], own: SampleAnswers) => {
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
  // A question may be posted too.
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
