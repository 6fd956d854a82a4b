export interface StreamEvent {
  /** Stays in force until the stream names another; null for an event that was cut off. */
  id: string | null
  event: string
  data: string
  /** The delay before a new connection that the server asks for. */
  retry: number | null
}

const LINE_END = /\r\n|\r|\n/

/** Reads server-sent events from text that arrives in any pieces. */
export function createSseParser(onEvent: (event: StreamEvent) => void) {
  let buffer = ''
  let id: string | null = null
  let event = ''
  let data: string[] = []
  let retry: number | null = null

  function readLine(line: string) {
    if (line === '') return dispatch()
    const colon = line.indexOf(':')
    // A comment, with which the server keeps the connection alive.
    if (colon === 0) return
    const field = colon < 0 ? line : line.slice(0, colon)
    const value = colon < 0 ? '' : line.slice(colon + 1).replace(/^ /, '')
    if (field === 'event') event = value
    if (field === 'data') data.push(value)
    if (field === 'id' && !value.includes('\0')) id = value
    if (field === 'retry' && /^\d+$/.test(value)) retry = Number(value)
  }

  function dispatch() {
    if (event || data.length > 0) {
      onEvent({ id, event: event || 'message', data: data.join('\n'), retry })
    }
    event = ''
    data = []
    retry = null
  }

  return {
    feed(chunk: string) {
      buffer += chunk
      // A line feed may still follow and belong to it.
      const held = buffer.endsWith('\r') ? '\r' : ''
      const lines = buffer.slice(0, buffer.length - held.length).split(LINE_END)
      buffer = (lines.pop() ?? '') + held
      lines.forEach(readLine)
    },

    /** What the stream left unfinished is still told. */
    end() {
      const lines = buffer.split(LINE_END)
      const rest = lines.pop()
      lines.forEach(readLine)
      if (rest) readLine(rest)
      // Its id may be cut as well. Without one, the next connection brings the event again.
      id = null
      dispatch()
    },
  }
}
