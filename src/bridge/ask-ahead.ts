import type { PlivanBridge } from '@plivan/contract/bridge.ts'

type Request = PlivanBridge['request']

/**
 * Asks a question that the page is sure to begin with, so that its first picture can show the
 * answer. Should the page begin otherwise, the answer is too old to be given.
 */
export function askAhead(request: Request, question: string): Request {
  let ahead: ReturnType<Request> | undefined = request(question)
  // Whoever asks hears of it.
  ahead.catch(() => {})
  return (path, init) => {
    const answer = path === question ? ahead : undefined
    ahead = undefined
    return answer ?? request(path, init)
  }
}
