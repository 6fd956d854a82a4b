import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { MessageField } from './message-field.tsx'

test.each([
  ['words, with a picture of them', ['text/plain', 'text/html'], 0],
  ['a picture of a website', ['text/html'], 1],
  ['a file', ['text/plain'], 1],
])('pasting %s', async (_, types, taken) => {
  const onFiles = vi.fn<(files: File[]) => void>()
  await render(<MessageField onWords={() => {}} onFiles={onFiles} />)
  const clipboardData = new DataTransfer()
  for (const type of types) clipboardData.setData(type, 'Two candles')
  clipboardData.items.add(new File(['x'], 'image.png', { type: 'image/png' }))
  const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
  page.getByRole('textbox').element().dispatchEvent(event)
  expect(onFiles).toHaveBeenCalledTimes(taken)
  expect(event.defaultPrevented).toBe(taken > 0)
})
