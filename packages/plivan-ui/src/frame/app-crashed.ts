import { pageTemplate } from '../core/analytics/page-templates.ts'
import { claimReport } from '../core/analytics/reported.ts'
import { currentPath, trackFailure } from '../core/analytics/track.ts'

/** Reports that a part of the window failed to render. */
export function appCrashed(error: unknown) {
  if (!claimReport(error)) return
  trackFailure('app_crashed', {
    error_name: error instanceof Error ? error.name : typeof error,
    route_template: pageTemplate(currentPath()),
  })
}
