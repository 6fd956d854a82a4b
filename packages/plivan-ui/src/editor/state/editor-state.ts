import type { EditorDocument } from '../document/editor-document.ts'
import { keptSelection, sameSelection, type Selection } from './selection.ts'

const STEPS_MAX = 80

interface Step {
  doc: EditorDocument
  selected: Selection | null
}

export interface EditorState extends Step {
  /** The document as it was when the editor opened. */
  opened: EditorDocument
  /** Oldest first. */
  past: readonly Step[]
  /** The step to redo next comes last. */
  future: readonly Step[]
  /** The current gesture. All its changes make one undo step. */
  going: string | null
  /** How often each kind of edit was made, for analytics. */
  tally: Readonly<Record<string, number>>
}

export interface Edit {
  /** Returns the same object if the change is impossible. */
  change: (doc: EditorDocument) => EditorDocument
  /** The new selection. If omitted, the selection does not change. */
  select?: Selection | null
  /** Names the gesture that this change belongs to. */
  merge?: string | undefined
  /** The kind of edit, under which analytics counts it. */
  counts?: string
}

export type EditorAction =
  | ({ type: 'change' } & Edit)
  | { type: 'select'; selection: Selection | null }
  | { type: 'undo' | 'redo' | 'seal' }
  | { type: 'open'; doc: EditorDocument }

export const openedState = (doc: EditorDocument): EditorState => ({
  doc,
  opened: doc,
  selected: null,
  past: [],
  future: [],
  going: null,
  tally: {},
})

export function editorReducer(state: EditorState, action: EditorAction): EditorState {
  const { selected, past, future, going, tally } = state
  switch (action.type) {
    case 'change':
      return changed(state, action)
    case 'select': {
      const next = keptSelection(action.selection, state.doc)
      if (going === null && sameSelection(next, selected)) return state
      return { ...state, selected: next, going: null }
    }
    case 'undo': {
      const step = past.at(-1)
      if (!step) return state
      return {
        ...state,
        ...shown(step),
        past: past.slice(0, -1),
        future: [...future, stepOf(state)],
        going: null,
        tally: counted(tally, 'undo'),
      }
    }
    case 'redo': {
      const step = future.at(-1)
      if (!step) return state
      return {
        ...state,
        ...shown(step),
        past: withStep(past, stepOf(state)),
        future: future.slice(0, -1),
        going: null,
      }
    }
    case 'seal':
      return going === null ? state : { ...state, going: null }
    case 'open':
      return { ...openedState(action.doc), tally }
  }
}

function changed(state: EditorState, { change, select, merge, counts }: Edit): EditorState {
  const doc = change(state.doc)
  if (sameDoc(doc, state.doc)) return state
  const merging = merge !== undefined && merge === state.going
  return {
    ...state,
    doc,
    selected: keptSelection(select === undefined ? state.selected : select, doc),
    past: merging ? state.past : withStep(state.past, stepOf(state)),
    future: [],
    going: merge ?? null,
    tally: counts && !merging ? counted(state.tally, counts) : state.tally,
  }
}

const stepOf = ({ doc, selected }: Step): Step => ({ doc, selected })

const shown = ({ doc, selected }: Step): Step => ({ doc, selected: keptSelection(selected, doc) })

const withStep = (steps: readonly Step[], step: Step) => [...steps, step].slice(-STEPS_MAX)

const counted = (tally: EditorState['tally'], kind: string) => ({
  ...tally,
  [kind]: (tally[kind] ?? 0) + 1,
})

/** How often each kind of edit was made, as properties for analytics. */
export const editCounts = ({ tally }: EditorState) =>
  Object.fromEntries(Object.entries(tally).map(([kind, times]) => [`${kind}_count`, times]))

/** Whether the document differs from the one that was opened. */
export const isChanged = ({ doc, opened, past }: EditorState) =>
  past.length > 0 && !sameDoc(doc, opened)

/** Also true for an equal copy, such as the document after a bar was dragged away and back. */
const sameDoc = (a: EditorDocument, b: EditorDocument) =>
  a === b || JSON.stringify(a) === JSON.stringify(b)
