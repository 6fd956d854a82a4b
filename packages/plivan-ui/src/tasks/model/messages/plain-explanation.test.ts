import { expect, test } from 'vitest'
import { runOf } from '../../../testing/ticket-parts.ts'
import { plainExplanation } from './plain-explanation.ts'
import { runExplanation } from './run-explanation.ts'
import { sentencesOf } from './sentences.ts'

test.each([
  ['It took 3.5 minutes. Then it stopped.', ['It took 3.5 minutes. ', 'Then it stopped.']],
  ['She said “Stop. Now.” and left. Why?', ['She said “Stop. Now.” and left. ', 'Why?']],
  ['See https://a.example/x.y. Or not!  Fine', ['See https://a.example/x.y. Or not!  ', 'Fine']],
  ['(It was dark.) Very.', ['(It was dark.) ', 'Very.']],
  ['He said "it never closes. At all.', ['He said "it never closes. At all.']],
])('%s', (line, sentences) => {
  expect(sentencesOf(line)).toEqual(sentences)
  expect(sentences.join('')).toBe(line)
})

test.each([
  [
    'The scene was too dark (RenderError in step 4). HTTP 502 came back. Try a lighter one.',
    'The scene was too dark. Try a lighter one.',
  ],
  [
    'It stopped.\n\nDetails: trace\nat run (a.js:1)\n\nYour files are safe.',
    'It stopped.\n\nYour files are safe.',
  ],
  ['What failed:\n- render_frame\n- write_file\n\nNothing was charged.', 'Nothing was charged.'],
  ['Look at:\n- the light\n- `cast_id`', 'Look at:\n- the light'],
  ['```\nlog\n```', ''],
])('%j is shown as %j', (text, plain) => {
  expect(plainExplanation(text)).toBe(plain)
})

test('a failed run is only explained by its own result', () => {
  const result = (id: string, hour: number, summary: string) => ({
    id,
    ticketId: 'a',
    revision: 0,
    result: { summary },
    finishedAt: `2026-03-02T${hour}:00:00Z`,
  })
  const results = [result('old', 10, 'Fine.'), result('new', 12, 'Too dark.')]
  const failedAt = (hour: number) => runOf('failed', { startedAt: `2026-03-02T${hour}:00:00Z` })
  expect(runExplanation(failedAt(11), results)?.text).toBe('Too dark.')
  expect(runExplanation(failedAt(13), results)).toBeNull()
  expect(runExplanation(runOf('failed'), results)).toBeNull()
})
