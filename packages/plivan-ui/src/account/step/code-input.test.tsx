import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { CodeInput } from './code-input.tsx'

test.each([
  ['{ArrowLeft}{ArrowLeft}{ArrowLeft}9', '917'],
  ['{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowRight}9', '497'],
  ['{ArrowLeft}{ArrowLeft}{Backspace}', '47'],
])('after the digits 417, the keys %s leave %s', async (keys, code) => {
  const onChange = vi.fn<(code: string) => void>()
  await renderAt('/', <CodeInput onComplete={() => {}} onChange={onChange} />)
  await userEvent.keyboard(`417${keys}`)
  expect(onChange).toHaveBeenLastCalledWith(code)
})
