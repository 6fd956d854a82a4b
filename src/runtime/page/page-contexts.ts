import type { PageSession } from './page-session.ts'

interface Context {
  frameId: string
  isDefault: boolean
  name: string
}

/** The isolated JavaScript world that draws the menu, message boxes and notices. */
export const LAYER_WORLD = 'layer'

/** Tracks the JavaScript worlds of all frames. Each frame has several. */
export function watchContexts(page: PageSession) {
  const contexts = new Map<number, Context>()
  const mainFrame = page.targetId

  page.on('Runtime.executionContextCreated', ({ context }) => {
    const { frameId, isDefault } = context.auxData
    contexts.set(context.id, { frameId, isDefault, name: context.name })
  })
  page.on('Runtime.executionContextDestroyed', ({ executionContextId }) => {
    contexts.delete(executionContextId)
  })
  page.on('Runtime.executionContextsCleared', () => contexts.clear())

  return {
    isMainPage: (id: number) => isMainPage(contexts.get(id), mainFrame),
    layer() {
      const found = [...contexts].find(
        ([, { name, frameId }]) => name === LAYER_WORLD && frameId === mainFrame,
      )
      return found?.[0]
    },
  }
}

export type PageContexts = ReturnType<typeof watchContexts>

/** Whether a caller is the page itself, not a frame within it or a script in another world. */
export const isMainPage = (
  context: Pick<Context, 'frameId' | 'isDefault'> | undefined,
  mainFrame: string,
) => context?.isDefault === true && context.frameId === mainFrame
