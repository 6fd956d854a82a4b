import { setTimeout as delay } from 'node:timers/promises'
import {
  type AskAnswer,
  AskAnswerSchema,
  type AskedQuestion,
  AskRequestSchema,
} from '@plivan/contract/records/assistant.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import { answerInGeneral } from './answer-in-general.ts'
import { howTo } from './how-to.ts'

/** The delay before an answer, to simulate a real assistant. */
const THINKING_MS = 900
const SLOW_MS = 12_000

/**
 * Passes each question to the module that covers its subject. The messages "slow", "busy", "broken"
 * and "nothing" demonstrate slow, refused, failed and empty answers.
 */
export function createAssistantModule(
  { store }: Pick<Service, 'store'>,
  modules: ServiceModule[],
): ServiceModule {
  /** A prepared answer to the next question, whatever its text. */
  let next: AskAnswer | undefined

  function answer(question: AskedQuestion, call: Call): AskAnswer {
    const way = howTo(question.message)
    if (way) return { text: way.text, openScreens: way.screens }
    for (const { answerQuestion } of modules) {
      const known = answerQuestion?.(question, call)
      if (known) return known
    }
    const products = productsOf(store, call.organization.id)
    return answerInGeneral(question, products.find(({ currency }) => currency)?.currency ?? 'USD')
  }

  return {
    name: 'assistant',
    routes: {
      async 'POST /api/assistant/ask'(call): Promise<AskAnswer> {
        const question = call.body(AskRequestSchema)
        const played = next
        next = undefined
        const word = question.message.toLowerCase()
        await delay(word === 'slow' ? SLOW_MS : THINKING_MS)
        if (played) return played
        switch (word) {
          case 'slow':
            return { text: 'That took a while, but here I am.' }
          case 'busy':
            return refuse('RATE_LIMITED', 'Too many questions at once.')
          case 'broken':
            return refuse('INTERNAL', 'Something broke on our side.')
          case 'nothing':
            return { text: '' }
          default:
            return answer(question, call)
        }
      },
    },
    controls: {
      'assistant/next': {
        about:
          'The next question to the assistant gets exactly this: {"text", "card", "nextSteps", "openScreens", "lane"}',
        run(body) {
          next = body(AskAnswerSchema)
        },
      },
    },
  }
}
