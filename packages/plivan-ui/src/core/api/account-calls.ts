import {
  type AddSticker,
  type EmailChallenge,
  EmailChallengeSchema,
  OrganizationSchema,
  RuleSchema,
  RulesSchema,
  type SignInFacts,
  SignInFactsSchema,
  SignUpRoutingSchema,
  SpendApprovalSchema,
  StickerSchema,
  StickersSchema,
  TeamSchema,
  type SpendApproval,
} from '@plivan/contract/records/account.ts'
import {
  type ApprovalPolicy,
  ApprovalPolicySchema,
  type ApproveChange,
} from '@plivan/contract/records/approval.ts'
import {
  SessionSchema,
  type SessionUser,
  SessionUserSchema,
} from '@plivan/contract/records/session.ts'
import { isPlivanApiError } from '../errors/api-error.ts'
import { callPastSignOut } from '../transport/call.ts'
import { holds } from './holds.ts'
import { removed } from './removed.ts'
import { ask, recoverAnswer, request } from './request.ts'
import { shopCalls } from './shop-calls.ts'

const session = () => ask(SessionSchema, 'GET /api/session')
const signUpRouting = () => ask(SignUpRoutingSchema, 'GET /api/account/sign-up')
const signIn = (signal?: AbortSignal) => ask(SignInFactsSchema, 'GET /api/account', { signal })
const spendApproval = (signal?: AbortSignal) =>
  ask(SpendApprovalSchema, 'GET /api/settings/spend-approval', { signal })
const policy = () => ask(ApprovalPolicySchema, 'GET /api/approvals')

const userAfter = (change: Promise<SessionUser>, wanted: object) =>
  recoverAnswer(
    change,
    async () => (await session()).user,
    (user) => holds(user, wanted),
  )
const rename = (body: { name: string }) =>
  userAfter(ask(SessionUserSchema, 'PATCH /api/account/name', { body }), body)

export const accountCalls = {
  session,
  organization: (signal?: AbortSignal) =>
    ask(OrganizationSchema, 'GET /api/organization', { signal }),
  team: (signal?: AbortSignal) => ask(TeamSchema, 'GET /api/team', { signal }),

  accountName: rename,
  accountIndustry: (body: { industry: string; industryOther: string | null }) =>
    userAfter(ask(SessionUserSchema, 'PATCH /api/account/industry', { body }), body),

  signUpRouting,
  startWorkEmail: (body: { email: string }) =>
    ask(EmailChallengeSchema, 'POST /api/account/work-email/start', { body }),
  completeWorkEmail: (body: { challenge: string; code: string }) =>
    recoverAnswer(
      ask(SignUpRoutingSchema, 'POST /api/account/work-email/complete', { body }),
      signUpRouting,
    ),
  // Each of these calls sets the account's platform, which changes the session. Read the session
  // again if the answer does not contain it.
  justMe: () => ask(SessionSchema.nullish(), 'POST /api/account/just-me'),
  setUpCompany: (body: { name: string; website: string | null }) =>
    ask(SessionSchema.nullish(), 'POST /api/account/company', { body }),
  joinCompany: () => ask(SessionSchema.nullish(), 'POST /api/account/company/join'),

  account: {
    signIn,
    rename,
    startEmail: (body: { email: string }) =>
      ask(EmailChallengeSchema, 'POST /api/account/email', { body }),
    confirmEmail: ({ challenge, email }: EmailChallenge, code: string) =>
      userAfter(
        ask(SessionUserSchema, 'POST /api/account/email/confirm', { body: { challenge, code } }),
        { email },
      ),
    /**
     * `before` is when the password was last set, to recognise the change if its answer is lost.
     */
    password: (
      body: { current: string | null; next: string },
      before: SignInFacts['passwordSetAt'],
    ) =>
      recoverAnswer(
        ask(SignInFactsSchema, 'POST /api/account/password', { body }),
        signIn,
        ({ passwordSetAt }) => passwordSetAt !== before,
      ),
    /** The operator confirms by typing the account's email address. */
    delete: (body: { email: string }) =>
      // Deleting an account ends its sessions, but the request must still receive its answer.
      removed(callPastSignOut('/api/account', { method: 'DELETE', body }), () =>
        signIn().then(
          () => true,
          (error: unknown) => !(isPlivanApiError(error) && error.status === 401),
        ),
      ),
  },
  accountLogo: {
    set: (body: { uploadId: string }) => ask(StickerSchema, 'PUT /api/account/logo', { body }),
    remove: () =>
      removed(request('DELETE /api/account/logo'), async () =>
        Boolean((await shopCalls.brand()).logoUrl),
      ),
  },
  stickers: {
    list: () => ask(StickersSchema, 'GET /api/stickers'),
    add: (body: AddSticker) => ask(StickerSchema, 'POST /api/stickers', { body }),
  },

  rules: {
    list: (signal?: AbortSignal) => ask(RulesSchema, 'GET /api/rules', { signal }),
    /** An empty `text` removes the rule. */
    set: async (body: { product: string | null; text: string }) => {
      const rule = await ask(RuleSchema.nullish(), 'PUT /api/rules', { body })
      return { ...body, ...rule, text: rule?.text ?? body.text }
    },
  },
  settings: {
    spendApproval,
    setSpendApproval: (body: SpendApproval) =>
      recoverAnswer(
        ask(SpendApprovalSchema, 'PUT /api/settings/spend-approval', { body }),
        spendApproval,
        ({ ask: stored }) => stored === body.ask,
      ),
  },
  approvals: {
    policy,
    setPolicy: (changes: Partial<ApprovalPolicy>) =>
      recoverAnswer(
        ask(ApprovalPolicySchema, 'PATCH /api/approvals', { body: changes }),
        policy,
        (stored) => holds(stored, changes),
      ),
    approve: (body: ApproveChange) => request('POST /api/approvals/approve', { body }),
  },
}
