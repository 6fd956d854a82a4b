import { useEffect, useInsertionEffect } from 'react'
import { TooltipProvider } from '../src/kit/layers/tooltip.tsx'
import { initTheme } from '../src/lib/theme.ts'
import { LAYERS } from './layers.tsx'

/** One layer alone in its frame, already open. */
export function OpenLayer({ name }: { name: string }) {
  const Layer = LAYERS[name]?.view
  // Layers take the focus as they open, which would pull it out of the page around the frame.
  useInsertionEffect(() => {
    HTMLElement.prototype.focus = () => {}
    HTMLInputElement.prototype.select = () => {}
  }, [])
  useEffect(() => {
    // The outer page stores the appearance in the local storage that both share.
    const follow = () => void initTheme()
    window.addEventListener('storage', follow)
    return () => window.removeEventListener('storage', follow)
  }, [])
  return (
    <TooltipProvider>
      <div className="flex h-screen justify-center bg-bg-2 pt-10">
        {Layer && <Layer defaultOpen />}
      </div>
    </TooltipProvider>
  )
}
