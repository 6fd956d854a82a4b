import { beforeEach, expect, test } from 'vitest'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { readDocument } from '../document/editor-document.ts'
import { createEditorStore } from './editor-store.ts'
import { forgetEdits, keepEdits, unsavedEdits } from './unsaved-edits.ts'

const opened = readDocument([], null, 9)
const doc = { ...opened, clips: [{ id: 'c0', in: 2, out: 9 }] }
const video = { id: 'video', assetId: 'video', version: 1 }

beforeEach(() => localStorage.clear())

const signInAs = (id: string) =>
  usePlivan.setState({ session: sessionOf(id), sessionStatus: 'signed-in' })

test.each([
  ['a video', 'ada', video],
  ['a text on it', 'ben', { ...video, id: 'text' }],
])(
  'unsaved edits of %s that an older version stored under the video are restored',
  (_, user, edited) => {
    const kept = { video: { opened: JSON.stringify(opened), doc } }
    localStorage.setItem(userKey(user, 'edits'), JSON.stringify(kept))
    signInAs(user)
    // Another item with the same video is edited first.
    const other = createEditorStore({ ...opened, clips: [{ id: 'c0', in: 0, out: 5 }] })
    other.change({ change: () => doc })
    keepEdits(video, other.now())
    expect(unsavedEdits(edited, opened)).toEqual(doc)
    forgetEdits(edited.id)
    expect(unsavedEdits(edited, opened)).toBeNull()
  },
)

test('only the most recently edited videos keep their unsaved edits', () => {
  signInAs('ada')
  const editor = createEditorStore(opened)
  editor.change({ change: () => doc })
  const all = Array.from({ length: 50 }, (_, at) => ({ ...video, id: `video-${at}` }))
  for (const edited of all) keepEdits(edited, editor.now())
  const kept = all.filter((edited) => unsavedEdits(edited, opened))
  expect(kept).toEqual(all.slice(-kept.length))
  expect(kept.length).toBeLessThan(30)
})
