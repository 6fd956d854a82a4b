import { PassThrough } from 'node:stream'
import { expect, test } from 'vitest'
import { createMessageSplitter, openBrowserPipe } from './browser-pipe.ts'

test('messages survive pieces that end anywhere, also within a character', () => {
  const bytes = Buffer.from('{"name":"Läden 🌿"}\0{}\0{"last":1}\0')
  for (let size = 1; size <= bytes.length; size += 1) {
    const messages: string[] = []
    const split = createMessageSplitter((text) => messages.push(text))
    for (let at = 0; at < bytes.length; at += size) split(bytes.subarray(at, at + size))
    expect(messages).toEqual(['{"name":"Läden 🌿"}', '{}', '{"last":1}'])
  }
})

test('a call gets its own answer, and fails when the browser ends first', async () => {
  const [input, output] = [new PassThrough(), new PassThrough()]
  const pipe = openBrowserPipe(input, output)
  const version = pipe.send('Browser.getVersion')
  const refused = pipe.send('Page.enable')
  const open = pipe.send('Page.reload')
  const outcomes = Promise.allSettled([version, refused, open])

  output.write('{"id":2,"error":{"message":"no page"}}\0{"id":1,"result":{"product":"x"}}\0')
  output.destroy()

  expect(await outcomes).toMatchObject([
    { value: { product: 'x' } },
    { reason: { message: 'Page.enable: no page' } },
    { reason: { message: 'Page.reload: the window is closed' } },
  ])
  await expect(pipe.send('Browser.close')).rejects.toThrow('the window is closed')
})
