import type { PlivanRequestInit, PlivanResponse } from '@plivan/contract/bridge.ts'

interface Proxy {
  request(path: string, init?: PlivanRequestInit): Promise<PlivanResponse>
}

/**
 * Asks a question that the page is sure to begin with, so that the server answers while the page
 * still loads. Should the page begin otherwise, the answer is too old to be given.
 */
export function askAhead<Kind extends Proxy>(proxy: Kind, question: string): Kind {
  let ahead: Promise<PlivanResponse> | undefined = proxy.request(question)
  // Whoever asks hears of it.
  ahead.catch(() => {})
  return {
    ...proxy,
    request(path: string, init?: PlivanRequestInit) {
      const answer = path === question ? ahead : undefined
      ahead = undefined
      return answer ?? proxy.request(path, init)
    },
  }
}
