import { RESYNC_EVENT } from '@plivan/contract/events.ts'

export interface StreamEvent {
  /** The latest id in the stream, or null for an event that was cut off. */
  id: string | null
  event: string
  data: string
  /** The reconnection delay that the server asks for, in ms, or null. */
  retry: number | null
}

/** Far above anything the server sends. A longer event would fill the memory. */
export const EVENT_MAX_CHARACTERS = 1024 * 1024

const LINE_END = /\r\n|\r|\n/

/** Reads server-sent events from text chunks of any size. */
export function createSseParser(onEvent: (event: StreamEvent) => void) {
  /** The pieces of a line whose end has not arrived. */
  let line: string[] = []
  /** The length of the whole event so far. */
  let length = 0
  let endedWithReturn = false
  let id: string | null = null
  let event = ''
  let data: string[] = []
  let retry: number | null = null

  const isTooLong = () => length > EVENT_MAX_CHARACTERS

  function addToLine(piece: string) {
    if (piece === '') return
    length += piece.length
    // A line that is dropped must not look empty, since an empty line ends the event.
    if (isTooLong()) line = [COMMENT]
    else line.push(piece)
  }

  function endLine() {
    const whole = line.join('')
    line = []
    readLine(whole)
  }

  function readLine(text: string) {
    if (text === '') return dispatch()
    const colon = text.indexOf(COMMENT)
    // The server sends comments to keep the connection alive.
    if (colon === 0) return
    const field = colon < 0 ? text : text.slice(0, colon)
    const value = colon < 0 ? '' : text.slice(colon + 1).replace(/^ /, '')
    if (field === 'event') event = value
    if (field === 'data') data.push(value)
    if (field === 'id' && !value.includes('\0')) id = value
    if (field === 'retry' && /^\d+$/.test(value)) retry = Number(value)
  }

  function dispatch() {
    if (isTooLong()) {
      // The event's content is lost, so the page has to read everything again.
      onEvent({ id, event: RESYNC_EVENT, data: '', retry })
    } else if (event || data.length > 0) {
      onEvent({ id, event: event || 'message', data: data.join('\n'), retry })
    }
    length = 0
    event = ''
    data = []
    retry = null
  }

  return {
    feed(chunk: string) {
      if (chunk === '') return
      // A carriage return and the line feed after it are one line end, even when they arrive in
      // separate chunks.
      const text = endedWithReturn && chunk.startsWith('\n') ? chunk.slice(1) : chunk
      endedWithReturn = chunk.endsWith('\r')
      const [first = '', ...lines] = text.split(LINE_END)
      addToLine(first)
      for (const next of lines) {
        endLine()
        addToLine(next)
      }
    },

    /** Reports the event that the stream left unfinished. */
    end() {
      if (line.length > 0) endLine()
      // The id may be cut off as well. Without an id, the next connection sends the event again.
      id = null
      dispatch()
    },
  }
}

const COMMENT = ':'
