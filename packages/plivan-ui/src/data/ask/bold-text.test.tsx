import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { BoldRichText } from './bold-text.tsx'

test('a figure stays after a name that is written from right to left', async () => {
  const { container } = await render(<BoldRichText text="**סבון זית 2026**: ₪3,015" />)
  const name = container.querySelector('strong')
  const figure = new Range()
  figure.selectNode(name?.nextSibling ?? container)
  expect(figure.getBoundingClientRect().left).toBeGreaterThanOrEqual(
    name?.getBoundingClientRect().right ?? Infinity,
  )
})
