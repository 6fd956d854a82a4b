import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { z } from 'zod'
import { api } from '../../../core/api/api.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { createUserStorage } from '../../../core/storage/user-storage.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { emitLibraryAssetChange } from '../../../core/transport/server-news.ts'
import { deferred } from '../../../testing/deferred.ts'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { sessionOf } from '../../../testing/records.ts'
import { answer, refusal } from '../../../testing/stand-in-bridge.ts'
import { standInMeta } from '../../../testing/stand-in-publishing.ts'
import { renderAt } from '../../../testing/stand-in-shop.tsx'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import { parseCampaignsState, serializeCampaignsState } from '../../state/campaigns-state.ts'
import { CAMPAIGNS_STATE_KEY } from '../../state/slot-keys.ts'
import { useProductsShown } from '../list/creative-products.ts'
import { pendingOf } from '../list/publish-list.ts'
import { CreativePickerContext } from '../picker.ts'
import { askWords } from '../words/ad-words.ts'
import { listFiles } from './files-drop.tsx'
import { PublishCard } from './publish-card.tsx'

const BRAND = {
  key: 'fern',
  name: 'Fern',
  domains: ['fern.example'],
  allowedLinkDomains: [],
  pageIds: ['1'],
}
const RULES = {
  offer: '',
  hookMax: 100,
  headlineMax: 40,
  descriptionMax: 30,
  banned: [],
  vocabulary: [],
  brands: [BRAND],
}
const WORDS = {
  names: [1, 2, 3].map((n) => `name ${n} (jul 4)`),
  headlines: ['First', 'Second'],
  texts: ['Some text'],
  variants: [{ angle: 'reaction', text: 'Some text', headline: 'Second', description: '' }],
  date: 'jul 4',
  videoType: null,
  product: null,
  offer: null,
  fromScript: true,
}

const filesOf = (version: number) => ({
  url: `https://files.example/a-${version}.mp4`,
  posterUrl: `https://files.example/a-${version}.webp`,
})

let film: LibraryItem

let words: ReturnType<typeof deferred<ReturnType<typeof answer>>>
let meta: Awaited<ReturnType<typeof standInMeta>>

beforeEach(async () => {
  words = deferred()
  // This version is newer than the one on the list.
  film = libraryItemOf('film-a', { version: 2, ...filesOf(2) })
  meta = await standInMeta(['a'])
  meta.more = (request) => {
    if (request === 'POST /api/creative/ad-words') return words.promise
    if (request === 'GET /api/creative/ad-copy') return answer(RULES)
    if (request === 'GET /api/library/assets/film-a') return answer(film)
    return request === 'GET /api/meta/pages'
      ? answer({ pages: [{ id: '1', name: 'Fern' }], defaultPageId: '1' })
      : refusal(404, 'NOT_FOUND')
  }
  await renderAt('/', <Section />)
})

function Section() {
  const { data } = useCampaigns()
  const [group] = data?.groups ?? []
  const [adSet] = data?.adSets ?? []
  return (
    data &&
    group &&
    adSet && (
      <CreativePickerContext value={({ open }) => open && <input type="checkbox" />}>
        <PublishCard data={data} group={group} adSet={adSet} />
      </CreativePickerContext>
    )
  )
}

const field = (name: string) => page.getByRole('textbox', { name, exact: true })

test('generated words fill the fields, except one that was typed in meanwhile', async () => {
  askWords(pendingOf('s1'))
  await expect.element(field('Headline')).toHaveAttribute('placeholder', 'Writing…')
  await page.getByRole('button', { name: 'Publish all' }).click()
  await expect.element(page.getByText(/still being written/)).toBeVisible()
  await field('Headline').fill('Mine')
  words.resolve(answer(WORDS))
  await expect.element(field('Text')).toHaveValue('Some text')
  await expect.element(field('Headline')).toHaveValue('Mine')

  // Selects an idea with the keyboard alone and returns to the field.
  await page.getByRole('button', { name: 'Ideas for the headline' }).click()
  await expect.element(page.getByRole('option', { name: /Reaction/ })).toBeVisible()
  // No letter is lost if the operator continues typing while the ideas fade out.
  await userEvent.keyboard('{ArrowDown}{Enter} at once!')
  await expect.element(field('Headline')).toHaveValue('Second at once!')
  await expect.element(field('Headline')).toHaveFocus()
})

test('typed words are kept for the next start until the server has stored them', async () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const kept = () => createUserStorage('ad-words', z.unknown()).read()
  meta.isFull = true
  await field('Headline').fill('Last words')
  await expect.element(page.getByText('The last changes are not saved yet.')).toBeVisible()
  expect(kept()).toEqual({ a: { headline: 'Last words' } })
  meta.isFull = false
  await page.getByRole('button', { name: 'Save now' }).click()
  await expect.poll(kept).toBeNull()
})

test('a new first line keeps the rest of a text, also in a single paragraph', async () => {
  const others = meta.more
  meta.more = (request) =>
    request === 'POST /api/creative/stronger'
      ? answer({ text: 'Stronger', hooks: ['Look closer.', 'Lights out?'] })
      : others(request)
  await field('Text').fill('Poured by hand. Burns for 40 hours.')
  await page.getByRole('button', { name: 'Make it stronger' }).click()
  for (const hook of ['Look closer.', 'Lights out?']) {
    // oxlint-disable-next-line no-await-in-loop -- one press after another
    await page.getByRole('button', { name: `Use “${hook}” as the first line` }).click()
    // oxlint-disable-next-line no-await-in-loop
    await expect.element(field('Text')).toHaveValue(`${hook}\nPoured by hand. Burns for 40 hours.`)
  }
})

test('a link to another shop raises a question, and is fixed with one press', async () => {
  await field('Text').fill('See https://fern.shop/mug today.')
  await field('Link').fill('https://fern.shop/mug')
  await page.getByRole('button', { name: 'Publish all' }).click()
  const question = page.getByRole('alertdialog')
  await expect.element(question).toHaveTextContent('The link goes to fern.shop')
  await question.getByRole('button', { name: 'Check them first' }).click()
  await page.getByRole('button', { name: 'Use fern.example/' }).click()
  await expect.element(field('Link')).toHaveValue('https://fern.example/')
  await page.getByRole('button', { name: 'Publish all' }).click()
  await expect.element(field('Link')).not.toBeInTheDocument()
})

test('a link that a colleague changes while the question is open raises one too', async () => {
  await page.getByRole('button', { name: 'Publish all' }).click()
  const question = page.getByRole('alertdialog')
  await expect.element(question).toHaveTextContent('old.example')
  const state = parseCampaignsState(meta.stored(CAMPAIGNS_STATE_KEY))
  const pending = state.pending.map((row) => ({ ...row, link: 'https://fern.shop/mug' }))
  meta.write(CAMPAIGNS_STATE_KEY, serializeCampaignsState({ ...state, pending }))
  await getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true)
  await expect.element(question).toHaveTextContent('The link goes to fern.shop')
})

test('the choice of creatives stays when the list behind it empties', async () => {
  await page.getByRole('button', { name: 'Add creatives' }).click()
  await page.getByRole('checkbox').click()
  campaigns().removePending('a')
  await expect.element(field('Text')).not.toBeInTheDocument()
  await expect.element(page.getByRole('checkbox')).toBeChecked()
})

test('the product in a creative is read again after a failure or a change', async () => {
  const ask = vi.spyOn(api.library, 'asset').mockRejectedValueOnce(new Error('Off today'))
  const first = await renderHook(() => useProductsShown(['film-b']))
  await expect.poll(() => first.result.current.has('film-b')).toBe(true)
  await first.unmount()
  ask.mockResolvedValue(libraryItemOf('film-b', { productId: 'mug' }))
  const { result } = await renderHook(() => useProductsShown(['film-b']))
  await expect.poll(() => result.current.get('film-b')).toBe('mug')
  ask.mockResolvedValue(libraryItemOf('film-b', { productId: 'lamp' }))
  emitLibraryAssetChange({ id: 'film-b', textStatus: null })
  await expect.poll(() => result.current.get('film-b')).toBe('lamp')
})

test('a failed upload to the Library is reported on every page', async () => {
  vi.spyOn(api.uploads, 'file').mockRejectedValue(new Error('Too large'))
  const [adSet] = campaignsNow().data?.adSets ?? []
  if (adSet) listFiles(adSet, [new File(['x'], 'blue_mug.png', { type: 'image/png' })])
  await expect.element(page.getByText('“blue mug” · Not uploaded · Too large')).toBeVisible()
})

test('a phone’s video is accepted even if the computer does not know its type', () => {
  const sent = vi.spyOn(api.uploads, 'file').mockRejectedValue(new Error('Too large'))
  const [adSet] = campaignsNow().data?.adSets ?? []
  if (adSet) listFiles(adSet, [new File(['x'], 'IMG_4821.MOV')])
  expect(sent.mock.calls.map(([file]) => file.type)).toEqual(['video/quicktime'])
})

test('a video without a still shows itself', async () => {
  film = { ...film, posterUrl: null }
  emitLibraryAssetChange({ id: film.id, textStatus: null })
  const video = () => document.querySelector('[data-row] video')?.getAttribute('src')
  await expect.poll(video).toContain('a-2.mp4')
})

test('a card shows the version in use, and that is published', async () => {
  const picture = () => document.querySelector('[data-row] img')?.getAttribute('src')
  const change = (given: Partial<LibraryItem>) => {
    film = { ...film, ...given }
    emitLibraryAssetChange({ id: film.id, textStatus: null })
  }
  await expect.poll(picture).toContain('a-2.webp')
  // A colleague has chosen another version.
  change({ version: 1, ...filesOf(1) })
  await expect.poll(picture).toContain('a-1.webp')
  // The newest version is not approved yet.
  change({ version: 3, ...filesOf(3), verdict: 'pending' })
  await field('Text').fill('Plain words')
  await page.getByRole('button', { name: 'Publish all' }).click()
  await expect.poll(() => meta.sent).toMatchObject([{ url: filesOf(1).url }])
})
