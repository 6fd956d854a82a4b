import { useEffect, useEffectEvent } from 'react'
import { useLibraryImport } from './import-store.ts'

/** Calls `onAdded` each time a file has been imported into the Library. */
export function useImported(onAdded: () => void) {
  const tell = useEffectEvent(onAdded)
  useEffect(
    () =>
      useLibraryImport.subscribe(({ rows }, before) => {
        const isNew = rows.some(
          ({ id, state }) =>
            state.status === 'done' &&
            before.rows.some((row) => row.id === id && row.state.status !== 'done'),
        )
        if (isNew) tell()
      }),
    [],
  )
}
