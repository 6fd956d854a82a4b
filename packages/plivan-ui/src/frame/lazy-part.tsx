import { type ComponentType, useEffect, useState } from 'react'

/**
 * Creates a component whose script is loaded on its first render, or earlier by calling `load`.
 * Once loaded, it renders immediately, while React's own `lazy` would wait a few tenths of a
 * second.
 */
export function lazyPart<Props extends object = object>(read: () => Promise<ComponentType<Props>>) {
  let ready: ComponentType<Props> | undefined
  const load = async () => (ready ??= await read())

  function Part(props: Props) {
    // State, so that the loaded component never changes while it is mounted and keeps its own
    // state.
    const [drawn, setDrawn] = useState<{ Drawn?: ComponentType<Props>; failure?: unknown }>(() => ({
      Drawn: ready,
    }))
    const { Drawn, failure } = drawn
    useEffect(() => {
      if (Drawn) return
      load().then(
        (Loaded) => setDrawn({ Drawn: Loaded }),
        (error: unknown) => setDrawn({ failure: error }),
      )
    }, [Drawn])
    // The error boundary around the part shows the failure.
    if (failure) throw failure
    return Drawn ? <Drawn {...props} /> : null
  }
  return Object.assign(Part, { load })
}

export type LazyPart = ReturnType<typeof lazyPart>
