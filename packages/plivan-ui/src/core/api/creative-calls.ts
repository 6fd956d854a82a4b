import type { AdWordsRequest } from '@plivan/contract/records/ad-words.ts'
import type { AskRequest } from '@plivan/contract/records/assistant.ts'
import {
  InspirationResponseSchema,
  OnboardingContentResponseSchema,
  SaleResponseSchema,
  TrendsResponseSchema,
} from '@plivan/contract/records/content.ts'
import type { ScriptsRequest, StrongerRequest } from '@plivan/contract/records/creative.ts'
import type { NewSupportMessage } from '@plivan/contract/records/support.ts'
import { deviceTimeZone } from './query.ts'
import { ask, request } from './request.ts'

// Most pages never make these calls, so their records load with the first one.
const adWords = () => import('@plivan/contract/records/ad-words.ts')
const assistant = () => import('@plivan/contract/records/assistant.ts')
const creative = () => import('@plivan/contract/records/creative.ts')
const support = () => import('@plivan/contract/records/support.ts')

export const creativeCalls = {
  content: {
    onboarding: (signal?: AbortSignal) =>
      ask(OnboardingContentResponseSchema, 'GET /api/content/onboarding', { signal }),
    sale: (signal?: AbortSignal) => ask(SaleResponseSchema, 'GET /api/content/sale', { signal }),
  },
  home: {
    trends: (signal?: AbortSignal) => ask(TrendsResponseSchema, 'GET /api/home/trends', { signal }),
    inspiration: (signal?: AbortSignal) =>
      ask(InspirationResponseSchema, 'GET /api/inspiration', { signal }),
  },
  creative: {
    adCopy: async (signal?: AbortSignal) =>
      ask((await adWords()).AdCopyConfigSchema, 'GET /api/creative/ad-copy', { signal }),
    adWords: async (body: AdWordsRequest) =>
      ask((await adWords()).AdWordsAnswerSchema, 'POST /api/creative/ad-words', { body }),
    scripts: async (body: ScriptsRequest) =>
      ask((await creative()).ScriptsAnswerSchema, 'POST /api/creative/scripts', { body }),
    stronger: async (body: StrongerRequest) =>
      ask((await creative()).StrongerAnswerSchema, 'POST /api/creative/stronger', { body }),
  },
  assistant: {
    ask: async (body: AskRequest) =>
      ask((await assistant()).AskAnswerSchema, 'POST /api/assistant/ask', {
        body: { ...deviceTimeZone(), ...body },
      }),
  },
  support: {
    list: async () => ask((await support()).SupportListSchema, 'GET /api/support/messages'),
    send: async (body: NewSupportMessage) =>
      ask((await support()).SupportConversationSchema, 'POST /api/support/messages', { body }),
    read: (id: string) => request('POST /api/support/messages/:id/read', { params: { id } }),
    /** The conversation need not come back; the list holds it. */
    reply: async (id: string, body: { text: string }) =>
      ask(
        (await support()).SupportConversationSchema.nullish(),
        'POST /api/support/messages/:id/reply',
        {
          params: { id },
          body,
        },
      ),
  },
}
