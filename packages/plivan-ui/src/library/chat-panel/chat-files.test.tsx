import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MARKS } from '../../kit/look/marks-pictures.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { LibraryViewHost } from '../view/library-view-host.tsx'
import { ChatFiles } from './chat-files.tsx'

const CHOICE = {
  scope: 'chat',
  filter: 'all',
  onFilter: () => {},
  wide: false,
  drag: true,
} as const

const VERSION = {
  version: 1,
  url: MARKS.tiktok,
  thumbnailUrl: null,
  createdAt: '2026-11-05T10:00:00Z',
  createdBy: null,
  current: true,
}

const TEXT = { from: 'Film', layers: [], error: null, renderedAt: null }

test('a chat’s files are listed once each, in their current version', async () => {
  const url = MARKS.tiktok
  const ticket = cardOf('chat', {
    remoteId: 'remote',
    kind: 'video',
    execution: runOf('waiting_review', { gate: 'keyframes' }),
    variants: [variantOf('Lamp', { step: 'keyframes', url })],
  })
  usePlivan.setState({ tickets: { chat: ticket } })
  const film = libraryItemOf('Film', { posterUrl: url })
  const items = [
    libraryItemOf('Lamp', { kind: 'key_frames', frames: [{ index: 1, url }] }),
    film,
    libraryItemOf('Coming', { verdict: 'rendering', url, posterUrl: url }),
    libraryItemOf('Again', { verdict: 'rendering', url, versions: [VERSION] }),
    libraryItemOf('Worded', { url, posterUrl: url, textVersion: { ...TEXT, status: 'rendering' } }),
    libraryItemOf('Unsaved', { url, posterUrl: url, textVersion: { ...TEXT, status: 'failed' } }),
  ]
  installServer((request) =>
    request.startsWith('GET /api/library/assets')
      ? answer({ items, hasNextPage: false, endCursor: null })
      : refusal(404, 'NOT_FOUND'),
  )
  const beside = (made: string) => (
    <>
      <ChatFiles
        choice={CHOICE}
        snapshot={{ ...snapshotOf('chat'), ticket }}
        ticketIds={new Set(['chat'])}
        remoteId="remote"
        made={made}
      />
      <LibraryViewHost />
    </>
  )
  const { rerender } = await render(beside(''), { wrapper: MemoryRouter })
  const tile = (name: string) => page.getByRole('button', { name: `Open ${name}` })
  await expect.element(tile('Film')).toBeVisible()
  expect(tile('Lamp').elements()).toHaveLength(1)

  await expect.element(tile('Coming')).toHaveTextContent('Being made')
  await expect.element(tile('Coming')).toHaveAttribute('draggable', 'false')
  await expect.element(tile('Again')).toHaveAttribute('draggable', 'true')
  await expect.element(tile('Worded')).toHaveTextContent('Being made')
  await expect.element(tile('Worded')).toHaveAttribute('draggable', 'false')
  await expect.element(tile('Unsaved')).toHaveTextContent('Video not saved')
  await expect.element(tile('Unsaved')).toHaveAttribute('draggable', 'false')
  await expect.element(page.getByRole('button', { name: /^Ready ?1$/ })).toBeVisible()
  await tile('Coming').click()
  const noFile = page.getByText('There is no file yet')
  await expect.element(noFile).toBeVisible()
  items[2] = libraryItemOf('Coming', { posterUrl: url })
  await rerender(beside('Coming'))
  await expect.element(noFile).not.toBeInTheDocument()
  await userEvent.keyboard('{Escape}')

  await tile('Film').click()
  useLibraryView.getState().replace({ ...film, url: 'https://files.example/quiet.mp4' })
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await tile('Film').click()
  expect(useLibraryView.getState().item?.url).toBe('https://files.example/quiet.mp4')
})
