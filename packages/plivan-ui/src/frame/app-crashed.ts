import { pageTemplate } from '../core/analytics/page-templates.ts'
import { isFirstReport } from '../core/analytics/reported.ts'
import { currentPath, trackFailure } from '../core/analytics/track.ts'

/** Counts a failure of drawing. */
export function appCrashed(error: unknown) {
  if (!isFirstReport(error)) return
  trackFailure('app_crashed', {
    error_name: error instanceof Error ? error.name : typeof error,
    route_template: pageTemplate(currentPath()),
  })
}
