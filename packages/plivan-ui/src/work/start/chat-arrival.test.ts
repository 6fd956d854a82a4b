import { expect, test } from 'vitest'
import {
  newChatState,
  readNewChatEdit,
  readStartFiles,
  readTaskEdit,
  taskEditState,
  withoutTaskCompose,
} from './chat-arrival.ts'

const FILE = { ticketId: 'a', key: 'k', url: null, name: 'mug.png', role: null }
const EDIT = { assetId: 'i', name: 'Mug', version: 2, media: 'video', pictureUrl: null } as const
const TASK_EDIT = { ...EDIT, variantId: 'v', runId: '' }

test.each([
  ['a stored file', FILE, [FILE]],
  ['a link', { ticketId: 'a', url: 'https://a.example' }, [{ url: 'https://a.example', name: '' }]],
  ['a file and a link at once', { ...FILE, url: 'https://a.example' }, []],
  ['neither', { ticketId: 'a', key: '' }, []],
  ['no chat', { ...FILE, ticketId: '' }, []],
  ['an unknown role', { ...FILE, role: 'villain' }, [FILE]],
  ['a slot that is only truthy', { ...FILE, slot: 1 }, [FILE]],
  ['the slot', { ...FILE, slot: true }, [{ ...FILE, slot: true }]],
])('a new chat that is given %s ignores what it cannot read', (_, file, read) => {
  const state = { ...newChatState({}), startFiles: [file] }
  expect(readStartFiles(state)).toEqual(read.map((entry) => expect.objectContaining(entry)))
})

test('a new chat needs a complete edit, an existing one may lack what is only shown', () => {
  expect(readNewChatEdit(newChatState({ edit: EDIT }))).toEqual(EDIT)
  const { pictureUrl: _, ...bare } = EDIT
  expect(readNewChatEdit({ newChatEdit: bare })).toBeNull()

  expect(readTaskEdit(taskEditState(TASK_EDIT))).toEqual(TASK_EDIT)
  const rough = { variantId: 'v', runId: '', version: 1, assetId: 'i', media: 'film' }
  expect(readTaskEdit({ taskEdit: rough })).toMatchObject({ name: '', media: 'video' })
  for (const version of [0, 1.5]) {
    expect(readTaskEdit({ taskEdit: { ...TASK_EDIT, version } })).toBeNull()
  }
})

test('the entries that a chat uses only once are removed from the navigation state', () => {
  expect(withoutTaskCompose({ ...taskEditState(TASK_EDIT), taskSource: 'library' })).toEqual({
    taskSource: 'library',
  })
  expect(withoutTaskCompose(taskEditState(TASK_EDIT))).toBeNull()
  expect(withoutTaskCompose('words')).toBeNull()
})
