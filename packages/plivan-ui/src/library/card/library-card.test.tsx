import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { libraryItemOf } from '../../testing/library-items.ts'
import { LibraryCard } from './library-card.tsx'

const uncut = new URL(
  '../../../../plivan-service/media/videos/soap-trio-morning.mp4',
  import.meta.url,
).href

test('a video that was cut does not keep the length of the uncut one', async () => {
  const nothing = () => {}
  const card = (file: Partial<LibraryItem>) => (
    <MemoryRouter>
      <LibraryCard
        item={libraryItemOf('soap', file)}
        ratio={1}
        productName={null}
        performance={null}
        archived={false}
        review={null}
        place={0}
        pick={{ selecting: false, picked: false }}
        onPick={nothing}
        onOpen={nothing}
        onChanged={nothing}
        onSize={nothing}
      />
    </MemoryRouter>
  )
  const { rerender } = await render(card({ url: uncut }))
  await expect.element(page.getByText('0:09')).toBeVisible()
  await rerender(card({ durationMs: 4000 }))
  await expect.element(page.getByText('0:04')).toBeVisible()
})
