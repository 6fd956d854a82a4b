import { useRef } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { SheetBody } from '../layers/sheet.tsx'
import { clipHidden, clipVisible, holdClip, releaseClip } from '../player/clip-player.ts'
import { useInfiniteSentinel } from '../tables/infinite-sentinel.ts'
import { useBoxSize } from './box-size.ts'
import { useNearViewport } from './near-viewport.ts'
import { useScrollEdges } from './scroll-edges.ts'

function Feed({ loading, onMore }: { loading: boolean; onMore: () => void }) {
  return <div ref={useInfiniteSentinel({ enabled: !loading, onIntersect: onMore })}>End</div>
}

test('a list that does not fill the screen yet requests another page', async () => {
  const onMore = vi.fn<() => void>()
  const screen = await render(<Feed loading={false} onMore={onMore} />)
  await expect.poll(() => onMore).toHaveBeenCalledTimes(1)
  await screen.rerender(<Feed loading onMore={onMore} />)
  await screen.rerender(<Feed loading={false} onMore={onMore} />)
  await expect.poll(() => onMore).toHaveBeenCalledTimes(2)
})

function Strip({ dir }: { dir: 'ltr' | 'rtl' }) {
  const row = useRef<HTMLDivElement>(null)
  const { before, after, scroll } = useScrollEdges(row, dir)
  return (
    <>
      <button type="button" disabled={!before} onClick={() => scroll(-1)}>
        Back
      </button>
      <button type="button" disabled={!after} onClick={() => scroll(1)}>
        On
      </button>
      <div ref={row} dir={dir} style={{ width: 200, overflowX: 'auto' }}>
        <div style={{ width: 300, height: 20 }} />
      </div>
    </>
  )
}

test.each(['ltr', 'rtl'] as const)('a %s strip scrolls to its end and back', async (dir) => {
  const screen = await render(<Strip dir={dir} />)
  const back = screen.getByRole('button', { name: 'Back' })
  const on = screen.getByRole('button', { name: 'On' })
  await expect.element(back).toBeDisabled()
  await on.click()
  await expect.element(on).toBeDisabled()
  await back.click()
  await expect.element(back).toBeDisabled()
  await expect.element(on).toBeEnabled()
})

function Chat() {
  const picture = useRef<HTMLDivElement>(null)
  const isNear = useNearViewport(picture)
  return (
    <main className="flex h-25 flex-col overflow-clip">
      <SheetBody>
        <div className="h-75 shrink-0" />
        <div ref={picture}>{isNear ? 'Loaded' : 'Empty'}</div>
      </SheetBody>
    </main>
  )
}

test('a picture in a chat is loaded before it is on screen', async () => {
  const screen = await render(<Chat />)
  await expect.element(screen.getByText('Loaded')).toBeInTheDocument()
})

function Half() {
  const box = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(box)
  return (
    <div ref={box}>
      <div data-testid="half" style={{ width: width / 2, height: 20 }} />
    </div>
  )
}

test('a resized box never shows its old content', async () => {
  const screen = await render(<Half />)
  const half = screen.getByTestId('half').element()
  screen.container.style.width = '300px'
  const painted = await new Promise<number>((resolve) => {
    const observer = new IntersectionObserver(([entry]) =>
      resolve(entry?.boundingClientRect.width ?? 0),
    )
    requestAnimationFrame(() => observer.observe(half))
  })
  expect(painted).toBe(150)
})

test('a clip plays while it is on screen or held', () => {
  const video = document.createElement('video')
  const plays = vi.spyOn(video, 'play').mockRejectedValue(new Error('Refused'))
  const pauses = vi.spyOn(video, 'pause')
  const counts = () => [plays.mock.calls.length, pauses.mock.calls.length]

  holdClip(video)
  clipHidden(video)
  expect(counts()).toEqual([2, 0])
  releaseClip(video)
  expect(counts()).toEqual([2, 1])
  clipVisible(video)
  holdClip(video)
  releaseClip(video)
  expect(counts()).toEqual([5, 1])
})
