import type { PlivanBridge } from '@plivan/contract/bridge.ts'

type Request = PlivanBridge['request']

/**
 * Sends the page's first requests before the page makes them. Any other request discards the
 * remaining answers, which may be outdated by then.
 */
export function prefetchAnswers(request: Request, questions: readonly string[]): Request {
  const answers = new Map(questions.map((question) => [question, request(question)]))
  // The page sees a failure when it makes the request. Until then it must not count as unhandled.
  for (const answer of answers.values()) answer.catch(() => {})
  return (path, init) => {
    const answer = answers.get(path)
    if (answer) answers.delete(path)
    else answers.clear()
    return answer ?? request(path, init)
  }
}
