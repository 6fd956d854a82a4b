import { expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import type { useOpenTextEditor } from '../entry/open-text-editor.ts'
import { openEditorOn } from './open-editor-on.ts'

test.each([true, false])(
  'the editor opens only if the operator still waits for it: %s',
  async (waits) => {
    const source = deferred<ReturnType<typeof answer>>()
    installServer(() => source.promise)
    const open = vi.fn<ReturnType<typeof useOpenTextEditor>>()
    const text = { from: 'o', layers: [], error: null, renderedAt: null }
    const item = libraryItemOf('t', { textVersion: { ...text, status: 'ready' } })
    const isWanted = { current: true }
    const opening = openEditorOn(open, item, 'item_view', isWanted)
    isWanted.current = waits
    source.resolve(answer(libraryItemOf('o')))
    await opening
    expect(open).toHaveBeenCalledTimes(waits ? 1 : 0)
  },
)
