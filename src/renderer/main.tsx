import './page-policy.ts'
import '@plivan/ui/styles.css'
import { analyticsConfigFromEnv, type AnalyticsSettings } from '@plivan/ui/analytics'
import { DesktopApp } from '@plivan/ui/app'
import { createRoot } from 'react-dom/client'
// Starts to load the font, which continues while the code below runs.
import { fontReady } from './page-font.ts'

declare global {
  interface ImportMetaEnv extends AnalyticsSettings {}
}

const BRIDGE_MISSING = 'window.plivan is missing: this page only works inside the desktop app'
/** On macOS, the window's own buttons cover the top left corner of the page. */
const TITLEBAR_INSET = '56px'

const root = document.getElementById('root')
if (!root) throw new Error('Root element not found')

const { plivan } = window
if (!plivan) {
  root.textContent = BRIDGE_MISSING
  throw new Error(BRIDGE_MISSING)
}

const { platform, version } = plivan.app
if (platform === 'darwin') {
  document.documentElement.style.setProperty('--plivan-titlebar-inset', TITLEBAR_INSET)
}
const analytics = analyticsConfigFromEnv(import.meta.env, { client: 'desktop', version })

/** Fills the given features with sample data, before the page is drawn for the first time. */
async function fillWithSamples(features: readonly string[] = []) {
  if (features.length === 0) return
  try {
    const { fillSlots } = await import('@plivan/ui/mock')
    fillSlots(features)
  } catch (error) {
    console.error('[plivan] the sample shop could not be opened', error)
  }
}

const page = createRoot(root)
void Promise.allSettled([fontReady, fillWithSamples(plivan.app.demoFeatures)]).then(() =>
  page.render(<DesktopApp plivan={plivan} analytics={analytics} />),
)
