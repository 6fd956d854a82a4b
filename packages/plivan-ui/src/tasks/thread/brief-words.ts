/** The mark with which a long first sentence is cut to a title. */
const CUT = '…'

/**
 * The title and the request below it. Most titles are the request's first sentence, which is not
 * said twice; a title that was cut gives way to the whole sentence.
 */
export function briefWords(title: string, request: string) {
  const name = title.trim()
  const text = request.trim()
  if (!name || !text) return { title: name || null, body: text }
  if (name.endsWith(CUT) && text.startsWith(name.slice(0, -CUT.length).trim())) {
    return { title: null, body: text }
  }
  return { title: name, body: text.startsWith(name) ? text.slice(name.length).trim() : text }
}
