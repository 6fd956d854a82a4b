import { buildWhenOld } from './build.mjs'
import { stop } from './project.mjs'
import { setUp } from './setup.mjs'

setUp()
if (!buildWhenOld()) stop('The application could not be built.')
await import('./package/make-release.mjs')
