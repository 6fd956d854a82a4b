import {
  type AddSticker,
  EmailChallengeSchema,
  OrganizationSchema,
  RuleSchema,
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
import { SessionSchema, SessionUserSchema } from '@plivan/contract/records/session.ts'
import { ask, request } from './request.ts'

export const accountCalls = {
  session: () => ask(SessionSchema, 'GET /api/session'),
  organization: (signal?: AbortSignal) =>
    ask(OrganizationSchema, 'GET /api/organization', { signal }),
  team: (signal?: AbortSignal) => ask(TeamSchema, 'GET /api/team', { signal }),

  accountName: (body: { name: string }) =>
    ask(SessionUserSchema, 'PATCH /api/account/name', { body }),
  accountIndustry: (body: { industry: string; industryOther: string | null }) =>
    ask(SessionUserSchema, 'PATCH /api/account/industry', { body }),

  signUpRouting: () => ask(SignUpRoutingSchema, 'GET /api/account/sign-up'),
  startWorkEmail: (body: { email: string }) =>
    ask(EmailChallengeSchema, 'POST /api/account/work-email/start', { body }),
  completeWorkEmail: (body: { challenge: string; code: string }) =>
    ask(SignUpRoutingSchema, 'POST /api/account/work-email/complete', { body }),
  // Each of these settles the account's platform, so the whole session comes back.
  justMe: () => ask(SessionSchema, 'POST /api/account/just-me'),
  setUpCompany: (body: { name: string; website: string | null }) =>
    ask(SessionSchema, 'POST /api/account/company', { body }),
  joinCompany: () => ask(SessionSchema, 'POST /api/account/company/join'),

  account: {
    signIn: (signal?: AbortSignal) => ask(SignInFactsSchema, 'GET /api/account', { signal }),
    rename: (body: { name: string }) => ask(SessionUserSchema, 'PATCH /api/account/name', { body }),
    startEmail: (body: { email: string }) =>
      ask(EmailChallengeSchema, 'POST /api/account/email', { body }),
    confirmEmail: (body: { challenge: string; code: string }) =>
      ask(SessionUserSchema, 'POST /api/account/email/confirm', { body }),
    password: (body: { current: string | null; next: string }) =>
      ask(SignInFactsSchema, 'POST /api/account/password', { body }),
    /** The operator types the account's address to confirm. */
    delete: (body: { email: string }) => request('DELETE /api/account', { body }),
  },
  accountLogo: {
    set: (body: { uploadId: string }) => ask(StickerSchema, 'PUT /api/account/logo', { body }),
    remove: () => request('DELETE /api/account/logo'),
  },
  stickers: {
    list: () => ask(StickersSchema, 'GET /api/stickers'),
    add: (body: AddSticker) => ask(StickerSchema, 'POST /api/stickers', { body }),
  },

  rules: {
    /** An empty text clears the rule. */
    set: (body: { product: string | null; text: string }) =>
      ask(RuleSchema, 'PUT /api/rules', { body }),
  },
  settings: {
    spendApproval: (signal?: AbortSignal) =>
      ask(SpendApprovalSchema, 'GET /api/settings/spend-approval', { signal }),
    setSpendApproval: (body: SpendApproval) =>
      ask(SpendApprovalSchema, 'PUT /api/settings/spend-approval', { body }),
  },
  approvals: {
    policy: () => ask(ApprovalPolicySchema, 'GET /api/approvals'),
    setPolicy: (changes: Partial<ApprovalPolicy>) =>
      ask(ApprovalPolicySchema, 'PATCH /api/approvals', { body: changes }),
    approve: (body: ApproveChange) => request('POST /api/approvals/approve', { body }),
  },
}
