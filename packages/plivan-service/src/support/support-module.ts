import {
  NewSupportMessageSchema,
  type SupportList,
  SupportReplySchema,
} from '@plivan/contract/records/support.ts'
import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { expectUpload } from '../uploads/stored-upload.ts'
import { seedSupport } from './seed-support.ts'
import { answerThread, threadAnswer, titleOf, submitThread } from './support-thread.ts'

const AnswerSchema = z.object({
  email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? ''),
  text: z.string().optional(),
})

/** Simulates the support team that answers the shops' messages. */
export function createSupportModule({ store }: Service): ServiceModule {
  /** False simulates a server that accepts no messages. */
  let supported = true

  const threadsOf = (accountId: string) =>
    store
      .all('supportThreads')
      .filter((thread) => thread.accountId === accountId)
      .toSorted((a, b) => b.updatedAt.localeCompare(a.updatedAt))

  function expectThread({ account, param }: Call & { param: (name: 'id') => string }) {
    const thread = store.get('supportThreads', param('id'))
    return thread?.accountId === account.id
      ? thread
      : refuse('NOT_FOUND', 'This conversation is not there any more.')
  }

  return {
    name: 'support',
    records: { edition: 1, tables: ['supportThreads'], madeFrom: ['accounts'] },
    seed: seedSupport,
    routes: {
      'GET /api/support/messages'({ account }): SupportList {
        if (!supported) return { conversations: [], unsupported: true }
        const conversations = threadsOf(account.id).map(threadAnswer)
        const unread = conversations.filter((thread) => thread.unread).length
        return { conversations, unread, unsupported: false }
      },
      'POST /api/support/messages'({ account, organization, body }) {
        if (!supported) refuse('NOT_FOUND', 'This server takes no messages.')
        const { text, from, page, screenshotId } = body(NewSupportMessageSchema)
        const screenshot =
          screenshotId && expectUpload(store, organization.id, screenshotId, 'screenshotId')
        return threadAnswer(
          store.commit((change) =>
            submitThread(change, {
              id: change.newId('support'),
              accountId: account.id,
              title: titleOf(text),
              status: 'waiting',
              unread: false,
              from,
              plan: organization.plan,
              page,
              messages: [
                {
                  author: 'operator',
                  text,
                  createdAt: change.at,
                  ...(screenshot && { screenshotName: screenshot.name }),
                },
              ],
            }),
          ),
        )
      },
      'POST /api/support/messages/:id/read'(call) {
        const thread = expectThread(call)
        store.commit((change) => change.put('supportThreads', { ...thread, unread: false }))
        return {}
      },
      'POST /api/support/messages/:id/reply'(call) {
        const thread = expectThread(call)
        const { text } = call.body(SupportReplySchema)
        return threadAnswer(
          store.commit((change) => {
            const said = { author: 'operator', text, createdAt: change.at }
            return submitThread(change, { ...thread, messages: [...thread.messages, said] })
          }),
        )
      },
    },
    steps: {
      'support-answer'(change, { subject }) {
        const thread = store.get('supportThreads', subject)
        if (thread) answerThread(change, thread)
      },
    },
    controls: {
      'support/answer': {
        about: 'The support team answers the newest message of {"email": …} at once, with "text"',
        run(body) {
          const { email, text } = body(AnswerSchema)
          const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
          const waiting = threadsOf(account.id)
          const thread = waiting.find(({ status }) => status === 'waiting') ?? waiting[0]
          if (!thread) return refuse('NOT_FOUND', 'Nobody has written anything.')
          store.commit((change) => answerThread(change, thread, text))
          return { id: thread.id }
        },
      },
      'support/unsupported': {
        about: 'The server takes no messages to the support, or with {"on": false} it does again',
        run(body) {
          supported = !body(z.object({ on: z.boolean().default(true) })).on
        },
      },
    },
  }
}
