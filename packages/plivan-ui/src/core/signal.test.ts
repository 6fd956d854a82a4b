import { expect, test } from 'vitest'
import { createSignal } from './signal.ts'

test('whoever begins to listen while news goes round hears the next', () => {
  const { subscribe, emit } = createSignal<string>()
  const heard: string[] = []
  const listenAnew = (news: string) => {
    heard.push(news)
    stop()
    // A limit, since a listener that is told again and again would never come to an end.
    if (heard.length < 10) stop = subscribe((next) => listenAnew(next))
  }
  let stop = subscribe(listenAnew)
  emit('first')
  expect(heard).toEqual(['first'])
  emit('second')
  expect(heard).toEqual(['first', 'second'])
})
