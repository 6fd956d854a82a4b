import { expect, test } from 'vitest'
import { isPageView, pageTemplate } from '../core/analytics/page-templates.ts'
import { routesOf } from './routes.tsx'

test('every page is reported by its own address', () => {
  const shown = { company: true, productAds: true }
  const pages = routesOf(shown)
    .flatMap((route) => route.children ?? route)
    .flatMap((route) => ('page' in route && route.path) || [])
  expect(pages.filter((path) => isPageView(path, shown)).map(pageTemplate)).toEqual(pages)
})
