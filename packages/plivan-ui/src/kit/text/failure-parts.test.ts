import { expect, test } from 'vitest'
import { failureSummary, foldIssues, splitFailure } from './failure-parts.ts'

const short = 'Must be shorter'

test.each([
  ['Could not save', 'Could not save', [], null],
  ['Could not save Details: 502 Bad gateway', 'Could not save', [], '502 Bad gateway'],
  ['Could not save\n    at render (main.js:1)', 'Could not save', [], 'at render (main.js:1)'],
  [
    'Stopped [2026-11-05T10:00:00Z] worker 3 Details: more',
    'Stopped',
    [],
    '[2026-11-05T10:00:00Z] worker 3 Details: more',
  ],
  [`body.title: ${short}`, short, [['body.title', short]], null],
  [
    `ads[0].title: ${short} budget.daily: Too low`,
    short,
    [
      ['ads[0].title', short],
      ['budget.daily', 'Too low'],
    ],
    null,
  ],
  // A path without its own message is not a separate issue.
  [
    'body.title: body.name: Missing',
    'body.name: Missing',
    [['body.title', 'body.name: Missing']],
    null,
  ],
  // Text before the first path, and a single name with a colon, are ordinary text.
  [`Refused: body.title: ${short}`, `Refused: body.title: ${short}`, [], null],
  ['title: Missing', 'title: Missing', [], null],
])('splits the error message %j', (text, summary, issues, details) => {
  const parts = splitFailure(text)
  expect(parts.summary).toBe(summary)
  expect(parts.issues.map(({ path, words }) => [path, words])).toEqual(issues)
  expect(parts.details).toBe(details)
  expect(failureSummary(text)).toBe(summary)
})

test('fields with the same problem are listed together', () => {
  const folded = foldIssues([
    { path: 'a.b', words: 'Must be\nshorter' },
    { path: 'c.d', words: 'Missing' },
    { path: 'e.f', words: short },
  ])
  expect(folded).toEqual([
    { paths: ['a.b', 'e.f'], words: 'Must be\nshorter' },
    { paths: ['c.d'], words: 'Missing' },
  ])
})
