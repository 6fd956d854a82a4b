import type { PageContexts } from '../page/page-contexts.ts'
import type { PageSession } from '../page/page-session.ts'

/** Calls a function that the layer's script offers, with values that JSON can carry. */
export function createLayer(page: PageSession, contexts: PageContexts) {
  return async (name: string, ...args: unknown[]) => {
    const { result, exceptionDetails } = await page.send('Runtime.evaluate', {
      contextId: contexts.layer(),
      expression: `layer.${name}(${args.map((arg) => JSON.stringify(arg)).join()})`,
      awaitPromise: true,
      returnByValue: true,
      // The browser blocks a second download unless it seems to come from a click.
      userGesture: true,
    })
    if (exceptionDetails) throw new Error(exceptionDetails.text)
    return result.value
  }
}

export type CallLayer = ReturnType<typeof createLayer>
