import './kit-page.css'
import { createRoot } from 'react-dom/client'
import { initTheme } from '../src/lib/theme.ts'
import { GROUPS } from './groups.tsx'
import { LayersGroup } from './groups/layers.tsx'
import { KitPage } from './kit-page.tsx'
import { OpenLayer } from './open-layer.tsx'
import { showStates } from './shown-states.ts'

initTheme()
showStates()

/** A frame on the page opens the same address for one layer alone. */
const layer = new URLSearchParams(location.search).get('layer')
const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    layer ? <OpenLayer name={layer} /> : <KitPage groups={{ ...GROUPS, Layers: LayersGroup }} />,
  )
}
