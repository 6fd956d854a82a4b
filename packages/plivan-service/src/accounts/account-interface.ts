import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import type { App, Service } from '../module.ts'
import {
  completeEmailSignIn,
  giveMakerToken,
  isLinkOpened,
  loginWithPassword,
  type SignedIn,
  startEmailSignIn,
} from './email-sign-in.ts'
import { redeemLoginCode } from './login-codes.ts'

const OperationSchema = z.object({
  query: z.string(),
  variables: z.record(z.string(), z.unknown()).default({}),
})

const text = z.string()
const optional = z.string().nullish()
const StartSchema = z.object({ email: text, name: text.nullable(), password: optional })
const CompleteSchema = z.object({ challenge: text, code: text.nullable(), name: optional })
const LoginSchema = z.object({ email: text, password: text })

/** Simulates the maker's GraphQL account API. Only the sign-in operations are supported. */
export function answerAccountInterface(app: App, service: Service) {
  const identity = (signedIn: SignedIn) => {
    const { id, email, name, avatar, suspended, organizationId } = signedIn.account
    const token = service.store.commit((change) => giveMakerToken(service, change, signedIn)).id
    const user = { id, email, name, avatar, suspended }
    return { token, me: { user, organization: { id: organizationId } } }
  }

  const fields: Record<string, (variables: Record<string, unknown>) => unknown> = {
    redeemLoginCode: ({ code }) => identity(redeemLoginCode(service, text.parse(code))),
    startEmailSignIn({ input }) {
      const { id, email, expiresAt } = startEmailSignIn(service, StartSchema.parse(input))
      return { challenge: id, email, expiresAt }
    },
    emailSignInLinkOpened: ({ challenge }) => isLinkOpened(service, text.parse(challenge)),
    completeEmailSignIn: ({ input }) =>
      identity(completeEmailSignIn(service, CompleteSchema.parse(input))),
    loginWithPassword({ input }) {
      const { email, password } = LoginSchema.parse(input)
      return identity(loginWithPassword(service, email, password))
    },
  }

  app.post('/graphql', async (context) => {
    try {
      const { query, variables } = OperationSchema.parse(await context.req.json())
      const field = /\{\s*(\w+)/.exec(query)?.[1] ?? ''
      const answer = fields[field]
      if (!answer) return context.json(failed(`Cannot query field "${field}".`), 400)
      return context.json({ data: { [field]: answer(variables) } })
    } catch (error) {
      if (error instanceof HTTPException) return context.json(failed(error.message, error.cause))
      if (error instanceof z.ZodError) return context.json(failed(z.prettifyError(error)), 400)
      throw error
    }
  })
}

const failed = (message: string, extensions: unknown = { code: 'GRAPHQL_VALIDATION_FAILED' }) => ({
  errors: [{ message, extensions }],
  data: null,
})
