import type { Locator } from '@playwright/test'

export interface Box {
  top: number
  right: number
}

/**
 * Reads the positions of elements in each frame when it is painted, after all corrections by the
 * page.
 */
const FOLLOW = `{
  const pictures = []
  const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  let isOver = false
  const follow = async () => {
    while (!isOver) {
      await frame()
      const painted = new IntersectionObserver((entries) => {
        painted.disconnect()
        pictures.push(entries.map(({ boundingClientRect: { top, right } }) => ({ top, right })))
      })
      for (const element of followed) painted.observe(element)
    }
  }
  void follow()
  globalThis.stopFollowing = async () => {
    // What has just happened is painted in the next frame, and put right after it.
    for (let count = 0; count < 4; count += 1) await frame()
    isOver = true
    return pictures
  }
}`

/** Returns where the elements were painted, frame by frame, while `happens` ran. */
export async function painted(elements: Locator, happens: () => Promise<void>) {
  const page = elements.page()
  await elements.first().waitFor()
  await elements.evaluateAll((followed) => void Object.assign(globalThis, { followed }))
  await page.evaluate(FOLLOW)
  await happens()
  return page.evaluate<Box[][]>('stopFollowing()')
}
