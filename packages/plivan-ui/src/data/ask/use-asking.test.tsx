import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { type AskResult, askFailed } from './ask-result.ts'
import { useAsking } from './use-asking.ts'

test('a follow-up question that is sent again still refers to the same answer', async () => {
  const followed: (string | undefined)[] = []
  const adapter = {
    thinkingFor: () => '',
    async ask(question: string, { prior }: { prior?: AskResult }) {
      followed.push(prior?.question)
      return askFailed(question, '')
    },
    rateAnswer: async () => ({ ok: true }) as const,
    clearAsked: () => {},
  }
  const { result, act } = await renderHook(() => useAsking(adapter, () => {}))
  const ask = (question: string) => act(() => result.current.ask(question, { source: 'typed' }))
  await act(() => result.current.followUp(askFailed('How did Mugs do?', '')))
  for (const question of ['What did it cost?', 'What did it cost?', 'How are sales?']) {
    await ask(question)
  }
  expect(followed).toEqual(['How did Mugs do?', 'How did Mugs do?', undefined])
})
