/**
 * Measures whether the kit's long lists scroll without dropped frames, compared with a bare page of
 * the same height.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findBrowser } from '../../src/runtime/browser/find-browser.mjs'
import { projectFolder } from '../project.mjs'
import { reportScroll, SPEEDS } from './scroll.mjs'

const LISTS = { table: 'A table of 5000 rows', tiles: '10,000 tiles' }

const folder = mkdtempSync(join(tmpdir(), 'zorvel-bench-'))
const kitPage = {
  root: join(projectFolder, 'packages/plivan-ui/kit-page'),
  configFile: join(projectFolder, 'vite.config.ts'),
  logLevel: 'error',
  build: { outDir: folder },
  environments: { client: { build: { outDir: folder } } },
}
await build(kitPage)
const server = await preview({ ...kitPage, preview: { port: 0, host: '127.0.0.1' } })
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: { width: 1440, height: 900 } })
const [address] = server.resolvedUrls.local

for (const [list, name] of Object.entries(LISTS)) {
  for (const [how, speed] of Object.entries(SPEEDS)) {
    await page.goto(`${address}?list=${list}`)
    await page.locator('main').waitFor()
    // Loading the page is not part of the measurement.
    await page.waitForTimeout(1000)
    const height = await page.evaluate(() => document.querySelector('main').scrollHeight)
    await reportScroll(`${name}, ${how}`, page, speed)
    // Leaves the page first, because its script would keep running in the bare page.
    await page.goto('about:blank')
    await page.setContent(
      `<main style="height:100vh;overflow:auto"><div style="height:${height}px">`,
    )
    await reportScroll('  a bare page', page, speed)
  }
}

await browser.close()
await server.close()
rmSync(folder, { recursive: true, force: true })
