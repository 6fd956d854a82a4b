import { useEffect, useState } from 'react'
import { loadFonts } from '../../overlays/entry/fonts.ts'

/** Whether the fonts are loaded. Looks drawn earlier have the wrong letters and sizes. */
export function useFontsReady() {
  const [ready, setReady] = useState(false)
  useEffect(() => {
    let isWanted = true
    void loadFonts().then(() => isWanted && setReady(true))
    return () => {
      isWanted = false
    }
  }, [])
  return ready
}
