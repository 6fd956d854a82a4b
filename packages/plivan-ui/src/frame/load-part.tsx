import { type ComponentType, useEffect, useState } from 'react'

/**
 * A part of the window whose script loads when it is first drawn, or ahead of that by `load`. What
 * is there already is drawn at once, and the rest as soon as it comes: React's own `lazy` holds it
 * back for some tenths of a second.
 */
export function loadPart<Props extends object = object>(read: () => Promise<ComponentType<Props>>) {
  let ready: ComponentType<Props> | undefined
  const load = async () => (ready ??= await read())

  function Part(props: Props) {
    // For as long as it shows it stays the one it was, so that nothing in it starts afresh.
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
    // Whoever stands around the part says what broke.
    if (failure) throw failure
    return Drawn ? <Drawn {...props} /> : null
  }
  return Object.assign(Part, { load })
}

export type LoadedPart = ReturnType<typeof loadPart>
