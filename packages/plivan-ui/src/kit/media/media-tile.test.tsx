import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { emitServerBack } from '../../core/transport/server-news.ts'
import { MARKS } from '../look/marks-pictures.ts'
import { GlassLabel } from '../player/glass-label.tsx'
import { MediaButton } from './media-button.tsx'
import { MediaTile } from './media-tile.tsx'

const clip = new URL(
  '../../../../plivan-service/media/videos/soap-trio-morning.mp4',
  import.meta.url,
).href
const nothing = () => {}

test('a tile outside the window loads nothing', async () => {
  await render(
    <main style={{ height: 300, overflowY: 'auto' }}>
      <div style={{ height: 900 }} />
      <div style={{ width: 100 }}>
        <MediaTile media={{ kind: 'video', url: clip, name: 'Candle' }} onOpen={nothing} />
        <MediaTile media={{ kind: 'image', url: MARKS.tiktok, name: 'Mug' }} onOpen={nothing} />
      </div>
      <div style={{ height: 2000 }} />
    </main>,
  )
  const main = page.getByRole('main').element()
  const drawn = () => main.querySelectorAll('img, video').length
  // Long enough for the first visibility report.
  await new Promise((done) => setTimeout(done, 100))
  expect(drawn()).toBe(0)
  main.scrollTop = 700
  await expect.poll(drawn).toBe(2)
  main.scrollTop = 3000
  await expect.poll(drawn).toBe(0)
})

test('once any tile is picked, a press on a tile picks it', async () => {
  const onOpen = vi.fn<() => void>()
  const onPick = vi.fn<() => void>()
  const tile = (picking: boolean) => (
    <MediaTile
      media={{ kind: 'image', url: MARKS.tiktok, name: 'Mug' }}
      onOpen={onOpen}
      pick={{ picked: false, picking, onPick }}
    />
  )
  const screen = await render(tile(false))
  await page.getByRole('button', { name: 'Preview Mug in full size' }).click()
  expect([onOpen.mock.calls.length, onPick.mock.calls.length]).toEqual([1, 0])
  await page.getByRole('checkbox', { name: 'Pick Mug' }).click()
  await screen.rerender(tile(true))
  await page.getByRole('button', { name: 'Pick Mug' }).click()
  expect([onOpen.mock.calls.length, onPick.mock.calls.length]).toEqual([1, 2])
})

test('the tools stay on a narrow tile beside two labels', async () => {
  await render(
    <div style={{ width: 150 }}>
      <MediaTile
        media={{ kind: 'image', url: MARKS.tiktok, name: 'Mug' }}
        onOpen={nothing}
        label={['New', 'Version 2'].map((text) => (
          <GlassLabel key={text}>{text}</GlassLabel>
        ))}
        tools={<MediaButton size="icon-sm" aria-label="More" />}
      />
    </div>,
  )
  const more = page.getByRole('button', { name: 'More' })
  await expect.element(more).toBeInTheDocument()
  expect(more.element().getBoundingClientRect().right).toBeLessThanOrEqual(150)
})

test('a file that failed to load is shown once the server is back', async () => {
  const media = { kind: 'image', url: MARKS.tiktok, name: 'Mug' } as const
  await render(<MediaTile media={media} onOpen={nothing} />)
  const failure = page.getByText('Can’t show this file')
  await expect.poll(() => document.querySelector('img')).not.toBeNull()
  document.querySelector('img')?.dispatchEvent(new Event('error'))
  await expect.element(failure).toBeVisible()
  emitServerBack()
  await expect.element(failure).not.toBeInTheDocument()
})

test('a tile says if its file cannot be shown, but not if only a still is missing', async () => {
  const gone = 'data:image/png,gone'
  const media = { kind: 'image', url: gone, name: 'Mug' } as const
  const film = { kind: 'video', url: clip, poster: gone, name: 'Candle' } as const
  const screen = await render(<MediaTile media={media} onOpen={nothing} />)
  await expect.element(page.getByText('Can’t show this file')).toBeVisible()
  await screen.rerender(<MediaTile media={film} onOpen={nothing} />)
  await expect.poll(() => document.querySelector('video')?.readyState).toBeGreaterThan(0)
  await expect.element(page.getByText('Can’t show this file')).not.toBeInTheDocument()
})
