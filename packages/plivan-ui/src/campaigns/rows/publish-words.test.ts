import { expect, test } from 'vitest'
import { textWithLink } from './publish-words.ts'

const LINK = 'https://fern.example/candle?size=2'

test.each([
  ['Look (https://old.example/a), today.', `Look (${LINK}), today.`],
  ['See http://old.example. And https://b.example/x!', `See ${LINK}. And ${LINK}!`],
  [`Already ${LINK}.`, `Already ${LINK}.`],
  [`Deeper ${LINK}&colour=red`, `Deeper ${LINK}`],
  ['No address, e.g. here', 'No address, e.g. here'],
])('%s leads to the new page', (text, changed) => {
  expect(textWithLink(text, ` ${LINK} `)).toBe(changed)
  expect(textWithLink(text, ' ')).toBe(text)
})
