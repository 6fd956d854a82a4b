import { expect, type Page } from '@playwright/test'

/** The title of a pick that opens a mission, which Home's own picks do not. */
export const PICK = 'Run the unboxing reel in Gift season'

/**
 * Adds a pick to Home that opens an ad's mission. Like the sample shop, it uses the page's own
 * adapters, which the page's scripts share.
 */
export async function offerMission(page: Page) {
  // The adapter is loaded with the board's scripts.
  await expect(page.getByRole('heading', { name: 'Picked for today' })).toBeVisible()
  await page.evaluate(`(async () => {
    const links = document.querySelectorAll('link[rel=modulepreload]')
    const scripts = await Promise.all(Array.from(links, ({ href }) => import(href)))
    const functions = scripts.flatMap(Object.values).filter((one) => typeof one === 'function')
    const setAdapters = functions.find((one) => String(one).includes('getOwnPropertyDescriptors'))
    const getAdapters = functions.find(
      (one) => /^\\(\\)=>[\\w$]+$/.test(String(one)) && Object.hasOwn(Object(one()), 'autonomy'),
    )
    const { autonomy } = getAdapters()
    const pick = {
      id: 'walk-pick', kind: 'campaign', subject: { kind: 'own' }, task: '${PICK}', title: '${PICK}',
      sub: 'It sells best, and this campaign has no video yet', why: '', get: '', time: '',
      cta: 'Run it', willDo: null, receipt: null, doneText: null,
    }
    const listeners = new Set()
    let isDone = false
    let shown
    setAdapters({
      autonomy: {
        ...autonomy,
        getSnapshot() {
          const of = autonomy.getSnapshot()
          if (shown?.of !== of || shown.isDone !== isDone) {
            const done = isDone ? { ...of.done, [pick.id]: true } : of.done
            shown = { of, isDone, snapshot: { ...of, daily: [pick, ...of.daily], done } }
          }
          return shown.snapshot
        },
        subscribe(listener) {
          listeners.add(listener)
          const stop = autonomy.subscribe(listener)
          return () => { listeners.delete(listener); stop() }
        },
        start: async (id) =>
          id === pick.id
            ? { kind: 'mission', mission: 'ads', context: { title: pick.title } }
            : autonomy.start(id),
        async markDone(id) {
          if (id !== pick.id) return autonomy.markDone(id)
          isDone = true
          for (const listener of listeners) listener()
        },
      },
    })
  })()`)
}
