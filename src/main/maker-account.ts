import { z } from 'zod'
import type { ServerClock } from './server/server-clock.ts'
import { serverFetch, type Fetch } from './server/server-fetch.ts'
import { redeemOperation, type Operation } from './sign-in/maker-operations.ts'
import {
  classifyGraphQLErrors,
  classifyHttpStatus,
  classifyThrown,
  ZorvelApiError,
} from './sign-in/zorvel-api-error.ts'

const GRAPHQL_PATH = '/graphql'
const CLIENT_HEADER = 'x-zorvel-client'
const ACCEPT_HEADER = 'application/graphql-response+json, application/json'
const REDEEM_TIMEOUT_MS = 20_000

interface GraphqlDeps {
  /** The application's version, which is sent to the maker's service. */
  version: string
  /** Set from the dates of the service's answers. */
  clock?: ServerClock
  fetchFn?: Fetch
  platform?: string
  timeoutMs?: number
}

const AnswerSchema = z.object({
  data: z.record(z.string(), z.unknown()).nullable().catch(null),
  errors: z
    .array(
      z
        .object({
          message: z.string().optional().catch(undefined),
          extensions: z.record(z.string(), z.unknown()).optional().catch(undefined),
        })
        .catch({}),
    )
    .catch([]),
})

/** Sends one operation to the maker's account interface. Every failure is a `ZorvelApiError`. */
export async function zorvelGraphql(origin: string, operation: Operation, deps: GraphqlDeps) {
  const { status, ok, answer } = await exchange(origin, operation, deps).catch((error: unknown) => {
    throw classifyThrown(error)
  })
  // The service's error messages say more than the HTTP status.
  if (answer && answer.errors.length > 0) throw classifyGraphQLErrors(answer.errors, status)
  if (!ok) throw classifyHttpStatus(status)
  if (!answer?.data) throw new ZorvelApiError('PARSE', 'Empty GraphQL response', { status })
  return answer.data
}

async function exchange(
  origin: string,
  { document, operationName, variables }: Operation,
  {
    version,
    clock,
    fetchFn = serverFetch,
    platform = process.platform,
    timeoutMs = REDEEM_TIMEOUT_MS,
  }: GraphqlDeps,
) {
  const response = await fetchFn(origin.replace(/\/+$/, '') + GRAPHQL_PATH, {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      accept: ACCEPT_HEADER,
      [CLIENT_HEADER]: formatClientHeader(version, platform),
    },
    body: JSON.stringify({ query: document, variables, operationName }),
    signal: AbortSignal.timeout(timeoutMs),
  })
  clock?.learn(response.headers.get('date'))
  const text = await response.text()
  const isJson = /json/i.test(response.headers.get('content-type') ?? '')
  const answer = isJson ? (AnswerSchema.safeParse(JSON.parse(text)).data ?? null) : null
  return { status: response.status, ok: response.ok, answer }
}

const formatClientHeader = (version: string, platform: string) =>
  `zorvel-marketing/${version} (${platform})`

/** Exchanges the login code from the browser for a maker token. */
export async function redeemLoginCode(origin: string, code: string, version: string) {
  return parseRedeemed(await zorvelGraphql(origin, redeemOperation(code), { version }))
}

const IdentitySchema = z.object({
  token: z.string().min(1),
  me: z.object({
    user: z.object({
      id: z.string().min(1),
      email: z.string().catch(''),
      name: z.string().catch(''),
      avatar: z.string().nullable().catch(null),
      suspended: z.boolean().catch(false),
    }),
    organization: z.object({ id: z.string() }).nullable().catch(null),
  }),
})

export type Identity = ReturnType<typeof parseRedeemed>

/** Reads who signed in from the answer of a sign-in operation. Each operation has its own field. */
export function parseRedeemed(data: Record<string, unknown>, field = 'redeemLoginCode') {
  const identity = IdentitySchema.safeParse(data[field]).data
  if (!identity) throw new ZorvelApiError('PARSE', 'Malformed identity response')
  const { token, me } = identity
  return { token, user: { ...me.user, organizationId: me.organization?.id ?? null } }
}
