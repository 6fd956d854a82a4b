import { expect, test } from 'vitest'
import { EXAMPLE_ADS } from '../content/example-ads.ts'
import { withoutExample } from './example-builds.ts'

test('the text of an example ad is not read as a wish for the operator’s own product', () => {
  const [example] = EXAMPLE_ADS
  const text = `${example?.prompt} In red.\n\nMake it like the example ad “Hat day”.`
  expect(withoutExample(text, [`template:${example?.id}`])).toBe('In red.')
})
