import type {
  EmailSignedIn,
  EmailSignInAnswer,
  EmailStarted,
  EmailStartInput,
} from '@plivan/contract/bridge.ts'
import { z } from 'zod'
import type { createAuthFlow } from './auth-flow.ts'
import { parseRedeemed, zorvelGraphql, type Identity } from './maker-account.ts'
import { messageOf } from './message-of.ts'
import { createServerClock } from './server/server-clock.ts'
import {
  answerLost,
  emailRefusal,
  expired,
  notKept,
  suspended,
  unavailable,
} from './sign-in/email-refusal.ts'
import {
  completeOperation,
  linkOpenedOperation,
  loginOperation,
  startOperation,
  type Operation,
} from './sign-in/maker-operations.ts'
import { SessionNotKept } from './sign-in/sign-in-error.ts'

interface EmailSignInDeps {
  zorvelApiOrigin: string
  flow: Pick<ReturnType<typeof createAuthFlow>, 'adoptUpstreamToken'>
  version: string
  graphql?: typeof zorvelGraphql
  now?: () => number
}

const ChallengeSchema = z.object({
  challenge: z.string().min(1),
  email: z.string(),
  expiresAt: z.string(),
})

type Challenge = z.infer<typeof ChallengeSchema> & { name: string | null }

/**
 * Signs in inside the window, with a mailed code or a password. The challenge and the maker token
 * never reach the page. No method throws.
 */
export function createEmailSignIn(deps: EmailSignInDeps) {
  const clock = createServerClock()
  const { zorvelApiOrigin, flow, version, graphql = zorvelGraphql, now = clock.now } = deps
  let challenge: Challenge | null = null
  /**
   * Set when the maker has accepted the code but the server has not created a session yet. The code
   * cannot be used again, but this identity can.
   */
  let accepted: Identity | null = null
  let wanted = new AbortController()
  /** Whether the maker may have accepted the code although no answer arrived. */
  let isCodeUnsure = false
  /** Kept for requesting a new code, because a reloaded page has lost the password. */
  let asked: { email: string; password: string | null } | null = null

  const ask = (operation: Operation) => graphql(zorvelApiOrigin, operation, { version, clock })

  function liveChallenge() {
    if (challenge && Date.parse(challenge.expiresAt) <= now()) challenge = null
    return challenge
  }

  const ended = () => (isCodeUnsure ? answerLost() : expired())
  const stepRefusal = (error: unknown) => {
    const answer = emailRefusal(error)
    return answer.error.code === 'SIGN_IN_EXPIRED' ? ended() : answer
  }

  /** Forgets a challenge, unless a newer one has replaced it. */
  function drop(answered: Challenge) {
    if (challenge === answered) challenge = null
  }

  function forget() {
    challenge = null
    asked = null
    accepted = null
    isCodeUnsure = false
  }

  async function openSession(
    { token, user: { id, email, name, avatar } }: Identity,
    cancelled: AbortSignal,
  ): Promise<EmailSignInAnswer<EmailSignedIn>> {
    try {
      const { created = false } = await flow.adoptUpstreamToken(token, cancelled)
      return { ok: true, value: { user: { id, email, name, avatar }, created } }
    } catch (error) {
      const message = messageOf(error)
      const isHere = error instanceof Error && error.cause instanceof SessionNotKept
      return isHere ? notKept(message) : unavailable(message || undefined)
    }
  }

  return {
    async start(input: EmailStartInput): Promise<EmailSignInAnswer<EmailStarted>> {
      const { email, name = null } = input
      const password = input.password ?? (asked?.email === email ? asked.password : null)
      const { signal } = wanted
      try {
        const answer = await ask(startOperation({ email, name, password }))
        const started = ChallengeSchema.safeParse(answer.startEmailSignIn).data
        if (!started) return unavailable()
        if (signal.aborted) return expired()
        forget()
        challenge = { ...started, name }
        asked = { email, password }
        return { ok: true, value: { email: started.email, expiresAt: started.expiresAt } }
      } catch (error) {
        return emailRefusal(error)
      }
    },

    async status(): Promise<EmailSignInAnswer<{ linkOpened: boolean }>> {
      const live = liveChallenge()
      if (!live) return ended()
      try {
        const answer = await ask(linkOpenedOperation(live.challenge))
        return { ok: true, value: { linkOpened: answer.emailSignInLinkOpened === true } }
      } catch (error) {
        return stepRefusal(error)
      }
    },

    async complete(input: { code?: string | null }): Promise<EmailSignInAnswer<EmailSignedIn>> {
      const { signal } = wanted
      if (accepted) {
        const answer = await openSession(accepted, signal)
        if (answer.ok) accepted = null
        return answer
      }
      const live = liveChallenge()
      if (!live) return ended()
      let identity: Identity
      try {
        const { challenge: text, name } = live
        const answer = await ask(
          completeOperation({ challenge: text, code: input.code ?? null, name }),
        )
        identity = parseRedeemed(answer, 'completeEmailSignIn')
      } catch (error) {
        const answer = stepRefusal(error)
        if (ENDING.has(answer.error.code)) drop(live)
        if (answer.error.code === 'UPSTREAM_UNAVAILABLE' && challenge === live) isCodeUnsure = true
        return answer
      }
      if (signal.aborted) return expired()
      drop(live)
      asked = null
      isCodeUnsure = false
      if (identity.user.suspended) return suspended()
      const answer = await openSession(identity, signal)
      if (!answer.ok && !signal.aborted) accepted = identity
      return answer
    },

    async login(input: {
      email: string
      password: string
    }): Promise<EmailSignInAnswer<EmailSignedIn>> {
      const { signal } = wanted
      try {
        const identity = parseRedeemed(await ask(loginOperation(input)), 'loginWithPassword')
        if (identity.user.suspended) return suspended()
        if (signal.aborted) return expired()
        forget()
        return await openSession(identity, signal)
      } catch (error) {
        return emailRefusal(error)
      }
    },

    /** Also cancels a step that still waits for its answer, so that it signs nobody in. */
    cancel() {
      wanted.abort()
      wanted = new AbortController()
      forget()
    },
  }
}

/** Error codes after which the same challenge can never succeed. */
const ENDING: ReadonlySet<string> = new Set(['SIGN_IN_EXPIRED', 'SIGN_IN_NO_ACCOUNT'])
