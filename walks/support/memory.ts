import { readFile, writeFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'

const KB_PER_MB = 1024

/** Measures the peak memory of the main process and the page. Needs Linux. */
export async function watchMemory(page: Page) {
  const browser = page.context().browser()
  if (!browser) throw new Error('The page has no browser')
  const session = await browser.newBrowserCDPSession()
  const { processInfo } = await session.send('SystemInfo.getProcessInfo')
  const idOf = (type: string) => processInfo.find((process) => process.type === type)?.id ?? 0
  const browserId = idOf('browser')
  const mainId = await read(browserId, 'PPid')

  /** Returns by how many megabytes the memory of each grows at most during `run`. */
  return async (run: () => Promise<unknown>) => {
    const ids = { main: mainId, page: idOf('renderer') }
    const before = { main: await read(ids.main, 'VmRSS'), page: await read(ids.page, 'VmRSS') }
    // Resets the kernel's record of the peak.
    for (const id of Object.values(ids)) await writeFile(`/proc/${id}/clear_refs`, '5')
    await run()
    return {
      main: ((await read(ids.main, 'VmHWM')) - before.main) / KB_PER_MB,
      page: ((await read(ids.page, 'VmHWM')) - before.page) / KB_PER_MB,
    }
  }
}

async function read(id: number, field: string) {
  const status = await readFile(`/proc/${id}/status`, 'utf8')
  return Number(new RegExp(`^${field}:\\s+(\\d+)`, 'm').exec(status)?.[1])
}
