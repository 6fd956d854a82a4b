import { type ReactNode, Suspense, use } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { MARKS } from '../look/marks-pictures.ts'
import { CdnImg } from './cdn-img.tsx'
import { LazyVideo } from './lazy-video.tsx'
import { useLightbox } from './lightbox.ts'
import { MediaLightbox } from './media-lightbox.tsx'
import { MediaThumbnail } from './media-thumbnail.tsx'

const clip = new URL(
  '../../../../plivan-service/media/videos/soap-trio-morning.mp4',
  import.meta.url,
).href

test('a video holds its file only near the visible part of the main area', async () => {
  const onNear = vi.fn<() => void>()
  const onDuration = vi.fn<(seconds: number) => void>()
  const onSize = vi.fn<(width: number, height: number) => void>()
  const screen = await render(
    <main style={{ height: 300, overflowY: 'auto' }}>
      <div style={{ height: 900 }} />
      <LazyVideo
        src={clip}
        poster={MARKS.tiktok}
        aria-label="Soap"
        onNear={onNear}
        onDuration={onDuration}
        onSize={onSize}
      />
      <div style={{ height: 2000 }} />
    </main>,
  )
  const video = screen.getByLabelText('Soap')
  const main = screen.getByRole('main').element()
  // Long enough for the first visibility report.
  await new Promise((done) => setTimeout(done, 100))
  await expect.element(video).not.toHaveAttribute('src')
  await expect.element(video).not.toHaveAttribute('poster')

  main.scrollTop = 400
  await expect.element(video).toHaveAttribute('src', clip)
  await expect.element(video).toHaveAttribute('poster', MARKS.tiktok)
  await expect.poll(() => onSize).toHaveBeenCalledWith(720, 720)
  expect(onDuration.mock.calls[0]?.[0]).toBeCloseTo(8.6, 0)

  main.scrollTop = 2700
  await expect.element(video).not.toHaveAttribute('src')
  main.scrollTop = 600
  await expect.element(video).toHaveAttribute('src', clip)
  expect(onNear).toHaveBeenCalledTimes(1)
})

test('if the resized copy of a picture fails, the file itself is loaded', async () => {
  const onError = vi.fn<() => void>()
  const src = 'https://media.plivan.example/candle.webp'
  // A hidden picture loads nothing, so the test fires the error event itself.
  const picture = (address: string) => (
    <div hidden>
      <CdnImg src={address} drawn={40} alt="Candle" onError={onError} />
    </div>
  )
  const screen = await render(picture(src))
  const image = screen.getByAltText('Candle')
  const fail = () => image.element().dispatchEvent(new Event('error'))

  await expect.element(image).toHaveAttribute('src', `${src}?width=40`)
  fail()
  await expect.element(image).toHaveAttribute('src', src)
  await expect.element(image).not.toHaveAttribute('srcset')
  expect(onError).not.toHaveBeenCalled()
  fail()
  expect(onError).toHaveBeenCalledTimes(1)

  await screen.rerender(picture(`${src}?v=2`))
  await expect.element(image).toHaveAttribute('src', `${src}?v=2&width=40`)
})

test('a picture that was never shown has no `srcset`, which would keep it in memory', async () => {
  const made = vi.spyOn(document, 'createElement')
  const never = new Promise<ReactNode>(() => {})
  const Waiting = () => use(never)
  await render(
    <Suspense fallback="Waiting">
      <CdnImg src="https://media.plivan.example/candle.webp" drawn="fluid" alt="Candle" />
      <Waiting />
    </Suspense>,
  )
  const pictures = made.mock.results
    .map(({ value }) => value)
    .filter((element) => element instanceof HTMLImageElement)
  made.mockRestore()
  expect(pictures).not.toHaveLength(0)
  for (const picture of pictures) expect(picture).not.toHaveAttribute('srcset')
})

test('a tile hides a picture that cannot be loaded, until it gets another one', async () => {
  const onError = vi.fn<() => void>()
  const tile = (url: string) => (
    <MediaThumbnail
      media={{ kind: 'image', url, name: 'Candle' }}
      onOpen={() => {}}
      onError={onError}
    />
  )
  const screen = await render(tile('data:image/png,broken'))
  const picture = screen.getByAltText('Candle')
  await expect.element(picture).not.toBeInTheDocument()
  expect(onError).toHaveBeenCalledOnce()
  await screen.rerender(tile(MARKS.facebook))
  await expect.element(picture).toBeVisible()
})

function Viewer({ kind = 'image', url }: { kind?: 'image' | 'video'; url: string }) {
  const { media, open, close } = useLightbox()
  return (
    <>
      <MediaThumbnail media={{ kind, url, name: 'Hearth candle' }} onOpen={open} />
      <MediaLightbox media={media} onClose={close} />
    </>
  )
}

test('the viewer opens and closes from the keyboard and gives the focus back', async () => {
  const screen = await render(<Viewer url={MARKS.facebook} />)
  const tile = screen.getByRole('button', { name: 'Preview Hearth candle in full size' })
  await userEvent.tab()
  await expect.element(tile).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  const dialog = screen.getByRole('dialog', { name: 'Hearth candle' })
  await expect.element(dialog).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(tile).toHaveFocus()
})

test('a video plays in the viewer until Space stops it', async () => {
  const screen = await render(<Viewer kind="video" url={clip} />)
  await screen.getByRole('button', { name: 'Preview Hearth candle in full size' }).click()
  await expect.element(screen.getByRole('button', { name: 'Pause' })).toBeEnabled()
  await userEvent.keyboard('[Space]')
  await expect.element(screen.getByRole('button', { name: 'Play' })).toBeVisible()
})

test.each(['image', 'video'] as const)(
  'the viewer says when its %s cannot be loaded',
  async (kind) => {
    const media = { kind, url: 'data:text/plain,gone', name: 'Candle' }
    const screen = await render(<MediaLightbox media={media} onClose={() => {}} />)
    await expect.element(screen.getByRole('alert')).toHaveTextContent('could not be loaded')
  },
)

test.each([
  ['https://files.example/candle.png', 1],
  // Only web addresses can be opened outside the application; the server's own files need the
  // session.
  ['plivan-media://server/api/uploads/1/file', 0],
])('the original of %s can be opened by %i links', async (url, links) => {
  const screen = await render(
    <MediaLightbox media={{ kind: 'image', url, name: 'Candle' }} onClose={() => {}} />,
  )
  await expect.element(screen.getByRole('dialog')).toBeVisible()
  expect(screen.getByRole('link', { name: 'Open original' }).elements()).toHaveLength(links)
})
