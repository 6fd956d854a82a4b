import type { PlivanBridge } from '@plivan/contract/bridge.ts'

type Request = PlivanBridge['request']

/**
 * Asks all at once what the page is sure to ask first, one question after the other. As soon as it
 * asks anything else, what is left is too old to be given.
 */
export function askAhead(request: Request, questions: readonly string[]): Request {
  const answers = new Map(questions.map((question) => [question, request(question)]))
  // Whoever asks hears of it.
  for (const answer of answers.values()) answer.catch(() => {})
  return (path, init) => {
    const answer = answers.get(path)
    if (answer) answers.delete(path)
    else answers.clear()
    return answer ?? request(path, init)
  }
}
