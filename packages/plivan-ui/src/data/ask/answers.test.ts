import { expect, test, vi } from 'vitest'
import { MINUTE } from '../../lib/times.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { askAbout } from './answers.ts'
import type { AskResult } from './ask-result.ts'

const QUERY = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const

test.each([
  [['How did Mugs do?', 'And what did it cost?', 'And its return?'], 'How did Candles do?'],
  [['Orders on Sunday?', 'And on Monday?'], 'Clicks on Sunday?'],
])(
  'an answer that follows %j is not reused in a conversation that began with “%s”',
  async (asked, other) => {
    // The answer depends only on the campaign that the request mentions.
    installServer((_, body) =>
      answer({ text: /Mugs|Candles/.exec(JSON.stringify(body))?.[0] ?? 'None.', bullets: [] }),
    )
    async function talk(questions: readonly string[]) {
      const results: AskResult[] = []
      for (const question of questions)
        results.push(await askAbout(QUERY, question, results.at(-1)))
      return results.map(({ fromCache }) => fromCache)
    }
    const fresh = asked.map(() => false)
    expect(await talk(asked)).toEqual(fresh)
    expect(await talk([other, ...asked.slice(1)])).toEqual(fresh)
    expect(await talk(asked)).toEqual(asked.map(() => true))
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 10 * MINUTE)
    expect(await talk(asked)).toEqual(fresh)
  },
)
