import { useEffect } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { useUiStore } from '../../frame/ui-store.ts'
import { useThreadScroll } from './thread-scroll.ts'

const ENTRY_PX = 150
const SHEET_PX = 200

interface ChatProps {
  entries: number
  focusAt?: number
  /** Heights in pixels, by entry. An entry without one is `ENTRY_PX` high. */
  heights?: number[]
}

/** `focusAt` scrolls the chat as it opens, as the browser does when a field receives the focus. */
function Chat({ entries, focusAt = 0, heights = [] }: ChatProps) {
  const { body, content } = useThreadScroll('a', useUiStore.getState().lastChatScroll)
  useEffect(() => {
    if (focusAt > 0) body.current?.scrollTo(0, focusAt)
  }, [body, focusAt])
  return (
    <div ref={body} data-testid="sheet" style={{ height: SHEET_PX, overflowY: 'auto' }}>
      <div ref={content}>
        {Array.from({ length: entries }, (_, at) => (
          <p key={at} style={{ height: heights[at] ?? ENTRY_PX, margin: 0 }}>{`Entry ${at}`}</p>
        ))}
      </div>
    </div>
  )
}

beforeEach(() => useUiStore.getState().rememberChat('a'))

const kept = () => useUiStore.getState().lastChatScroll

test('a chat that was left at its newest entry opens at the newest one again', async () => {
  for (const entries of [1, 3, 5]) {
    // oxlint-disable-next-line no-await-in-loop -- one visit after another
    const shown = await render(<Chat entries={entries} />)
    const sheet = shown.getByTestId('sheet')
    const newest = Math.max(0, entries * ENTRY_PX - SHEET_PX)
    // oxlint-disable-next-line no-await-in-loop
    await expect.poll(() => sheet.element().scrollTop).toBe(newest)
    // oxlint-disable-next-line no-await-in-loop
    await shown.unmount()
  }
})

test('a chat that was scrolled up opens at the same place again', async () => {
  const first = await render(<Chat entries={5} />)
  const sheet = first.getByTestId('sheet')
  await expect.poll(() => sheet.element().scrollTop).toBe(5 * ENTRY_PX - SHEET_PX)
  sheet.element().scrollTop = 90
  await expect.poll(kept).toBe(90)
  await first.unmount()
  const second = await render(<Chat entries={6} />)
  await expect.poll(() => second.getByTestId('sheet').element().scrollTop).toBe(90)
})

test('a chat opens at its newest entry even if focusing a field scrolls it', async () => {
  const shown = await render(<Chat entries={5} focusAt={90} />)
  const sheet = shown.getByTestId('sheet')
  await expect.poll(() => sheet.element().scrollTop).toBe(5 * ENTRY_PX - SHEET_PX)
})

test('a chat whose entries shrink stays at its newest one, unless it is scrolled up', async () => {
  const shown = await render(<Chat entries={5} heights={[150, 150, 150, 500]} />)
  const sheet = shown.getByTestId('sheet').element()
  const newest = () => sheet.scrollHeight - SHEET_PX
  await expect.poll(() => sheet.scrollTop).toBe(5 * ENTRY_PX + 350 - SHEET_PX)
  /** Does both between two frames, so that the scroll event fires before the `ResizeObserver`. */
  async function shrinkAndScroll(height: number, up: number) {
    await new Promise((done) => setTimeout(done))
    shown.getByText('Entry 3').element().setAttribute('style', `height: ${height}px; margin: 0`)
    sheet.scrollTop = newest() - up
  }
  await shrinkAndScroll(ENTRY_PX, 100)
  await expect.poll(() => sheet.scrollTop).toBe(5 * ENTRY_PX - SHEET_PX)
  await shrinkAndScroll(ENTRY_PX - 20, 300)
  await expect.poll(kept).toBe(newest() - 300)
  expect(sheet.scrollTop).toBe(newest() - 300)
})
