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
import { ask, recoverCreated, recoverAnswer, request } from './request.ts'

// Most pages never make these calls, so their schemas are loaded with the first call.
const adWords = () => import('@plivan/contract/records/ad-words.ts')
const assistant = () => import('@plivan/contract/records/assistant.ts')
const creative = () => import('@plivan/contract/records/creative.ts')
const support = () => import('@plivan/contract/records/support.ts')

const supportList = async () =>
  ask((await support()).SupportListSchema, 'GET /api/support/messages')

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
    list: supportList,
    /**
     * `known` contains the ids of the earlier conversations, to find the new one if its answer is
     * lost.
     */
    send: async (body: NewSupportMessage, known: ReadonlySet<string>) =>
      recoverCreated(
        ask((await support()).SupportConversationSchema, 'POST /api/support/messages', { body }),
        async () =>
          (await supportList()).conversations.find(
            ({ id, messages }) => !known.has(id) && messages[0]?.text === body.text,
          ),
      ),
    read: (id: string) => request('POST /api/support/messages/:id/read', { params: { id } }),
    /**
     * `said` is how often the conversation already contained the text, to recognise the reply if
     * its answer is lost. The content of the answer is ignored, because it differs between servers.
     */
    reply: (id: string, body: { text: string }, said: number) =>
      recoverAnswer(
        request('POST /api/support/messages/:id/reply', { params: { id }, body }).then(() => true),
        async () => {
          const { conversations } = await supportList()
          const { messages = [] } = conversations.find((one) => one.id === id) ?? {}
          return messages.filter(({ text }) => text === body.text).length > said
        },
        (isSent) => isSent,
      ),
  },
}
