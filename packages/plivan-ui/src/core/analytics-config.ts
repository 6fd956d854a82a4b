/** Settings that the build can provide. Without keys, the application sends no analytics. */
export type AnalyticsSettings = Partial<
  Record<
    | 'ZORVEL_PANEL_KEY'
    | 'ZORVEL_PANEL_API_HOST'
    | 'REPLAY_PROJECT_KEY'
    | 'REPLAY_INGEST_POINT'
    | 'REPLAY_RESOURCE_BASE_HREF'
    | 'META_PIXEL_ID'
    | 'PLIVAN_RELEASE',
    string
  >
>

export interface AnalyticsHost {
  client: 'desktop' | 'web'
  version: string
}

export type AnalyticsConfig = ReturnType<typeof analyticsConfigFromEnv>

export function analyticsConfigFromEnv(settings: AnalyticsSettings, host: AnalyticsHost) {
  const read = (name: keyof AnalyticsSettings) => settings[name]?.trim() ?? ''
  const key = read('ZORVEL_PANEL_KEY')
  const projectKey = read('REPLAY_PROJECT_KEY')
  const ingestPoint = read('REPLAY_INGEST_POINT')
  const pixelId = read('META_PIXEL_ID')
  const hasPixel = host.client === 'web' && /^\d{5,20}$/.test(pixelId)
  return {
    client: host.client,
    release: read('PLIVAN_RELEASE') || host.version.trim() || null,
    panel: { enabled: key !== '', key, apiHost: read('ZORVEL_PANEL_API_HOST') || undefined },
    replay: {
      // Recordings also need the address of the service that receives them.
      enabled: projectKey !== '' && ingestPoint !== '',
      projectKey,
      ingestPoint,
      resourceBaseHref: read('REPLAY_RESOURCE_BASE_HREF') || null,
    },
    // Only the web client loads the pixel.
    metaPixel: { enabled: hasPixel, pixelId: hasPixel ? pixelId : '' },
  }
}

export const NO_ANALYTICS = analyticsConfigFromEnv({}, { client: 'web', version: '' })
