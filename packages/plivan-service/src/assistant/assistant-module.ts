import { type AskAnswer, AskRequestSchema } from '@plivan/contract/records/assistant.ts'
import type { ServiceModule } from '../module.ts'

const PLAIN: AskAnswer = {
  text: 'I cannot answer that yet. Ask me about your ads, or start a chat to have new ones made.',
}

/** Passes each question to the module that knows about its subject. */
export function createAssistantModule(modules: ServiceModule[]): ServiceModule {
  return {
    name: 'assistant',
    routes: {
      'POST /api/assistant/ask'(call): AskAnswer {
        const question = call.body(AskRequestSchema)
        for (const { answerQuestion } of modules) {
          const answer = answerQuestion?.(question, call)
          if (answer) return answer
        }
        return PLAIN
      },
    },
  }
}
