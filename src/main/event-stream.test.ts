import { expect, test } from 'vitest'
import { createSseParser, EVENT_MAX_CHARACTERS, type StreamEvent } from './event-stream.ts'

function read(chunks: string[], ended = true) {
  const events: StreamEvent[] = []
  const parser = createSseParser((event) => events.push(event))
  for (const chunk of chunks) parser.feed(chunk)
  if (ended) parser.end()
  return events
}

const event = (fields: Partial<StreamEvent>) => ({
  id: null,
  event: 'message',
  data: '',
  retry: null,
  ...fields,
})

test.each([
  [['data: a\ndata: b\n\n'], [event({ data: 'a\nb' })]],
  [['event: resync\n\n'], [event({ event: 'resync' })]],
  [['retry: 5000\n\ndata: a\n\n'], [event({ data: 'a' })]],
  [['retry: 5000\ndata:  a\n\n'], [event({ data: ' a', retry: 5000 })]],
  [['retry: 5s\ndata\n\n'], [event({})]],
  [
    ['id: 7\ndata: a\n\ndata: b\n\n'],
    [event({ id: '7', data: 'a' }), event({ id: '7', data: 'b' })],
  ],
  [['id: 7\n\nid: 8\0\ndata: a\n\n'], [event({ id: '7', data: 'a' })]],
  [['id\ndata: a\n\n'], [event({ id: '', data: 'a' })]],
  [[': still here\n\n'], []],
  [['data: a\r', '\ndata: b\r', '\r'], [event({ data: 'a\nb' })]],
  [
    ['da', 'ta: a\r\n\r', '\ndata: b\n\n'],
    [event({ data: 'a' }), event({ data: 'b' })],
  ],
  // Cut off, with an id that may be cut as well.
  [['id: 7\ndata: a\n\nid: 12'], [event({ id: '7', data: 'a' })]],
  [['data: a\nid: 12'], [event({ data: 'a' })]],
])('reads %j', (chunks, events) => {
  expect(read(chunks)).toEqual(events)
})

test('an endless event is dropped, and the page is told to read everything again', () => {
  const endless = Array.from({ length: EVENT_MAX_CHARACTERS / 100 }, () => 'more '.repeat(200))
  const events = read(['id: 7\ndata: ', ...endless, '\ndata: end\n\ndata: b\n\n'])
  // Shortens the data, so that a failed test does not print the whole event.
  const short = events.map((found) => ({ ...found, data: found.data.slice(0, 9) }))
  expect(short).toEqual([event({ id: '7', event: 'resync' }), event({ id: '7', data: 'b' })])
})

test('reports an event as soon as its empty line has arrived', () => {
  expect(read(['data: a\n\ndata: b\n'], false)).toEqual([event({ data: 'a' })])
})
