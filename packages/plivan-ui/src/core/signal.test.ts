import { expect, test } from 'vitest'
import { createSignal } from './signal.ts'

test('a listener that subscribes during an emit gets only the next one', () => {
  const { subscribe, emit } = createSignal<string>()
  const heard: string[] = []
  const listenAnew = (news: string) => {
    heard.push(news)
    stop()
    // The limit ends the test if the listener is called again within the same emit.
    if (heard.length < 10) stop = subscribe((next) => listenAnew(next))
  }
  let stop = subscribe(listenAnew)
  emit('first')
  expect(heard).toEqual(['first'])
  emit('second')
  expect(heard).toEqual(['first', 'second'])
})
