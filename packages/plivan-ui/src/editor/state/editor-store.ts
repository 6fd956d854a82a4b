import { createStore, useStore } from 'zustand'
import type { EditorDocument } from '../document/editor-document.ts'
import { type Edit, type EditorAction, editorReducer, openedState } from './editor-state.ts'
import type { Selection } from './selection.ts'

export type EditorStore = ReturnType<typeof createEditorStore>

/** Holds the document of one visit to the editor, with its undo history. */
export function createEditorStore(doc: EditorDocument) {
  const store = createStore(() => openedState(doc))
  const dispatch = (action: EditorAction) =>
    store.setState((state) => editorReducer(state, action), true)
  return {
    store,
    /** Returns the latest state, even if it is not rendered yet. */
    now: store.getState,
    open: (next: EditorDocument) => dispatch({ type: 'open', doc: next }),
    /** Returns whether the change was possible. */
    change: (edit: Edit) => {
      const before = store.getState()
      dispatch({ type: 'change', ...edit })
      return store.getState() !== before
    },
    select: (selection: Selection | null) => dispatch({ type: 'select', selection }),
    undo: () => dispatch({ type: 'undo' }),
    redo: () => dispatch({ type: 'redo' }),
    /** Ends the current gesture, so that the next change becomes a separate undo step. */
    seal: () => dispatch({ type: 'seal' }),
  }
}

export const useEditorState = ({ store }: EditorStore) => useStore(store)
