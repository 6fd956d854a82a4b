import './kit-page.css'
import { createRoot } from 'react-dom/client'
import { initTheme } from '../src/lib/theme.ts'
import { GROUPS } from './groups.tsx'
import { LayersGroup } from './groups/layers.tsx'
import { KitPage } from './kit-page.tsx'
import { Measured } from './measured.tsx'
import { OpenLayer } from './open-layer.tsx'
import { showStates } from './shown-states.ts'

initTheme()

const root = document.getElementById('root')
if (root) createRoot(root).render(pageFor(new URLSearchParams(location.search)))

function pageFor(query: URLSearchParams) {
  const list = query.get('list')
  if (list) return <Measured name={list} />
  showStates()
  /** Each frame on the page loads this page again with a single layer. */
  const layer = query.get('layer')
  return layer ? (
    <OpenLayer name={layer} />
  ) : (
    <KitPage groups={{ ...GROUPS, Layers: LayersGroup }} />
  )
}
