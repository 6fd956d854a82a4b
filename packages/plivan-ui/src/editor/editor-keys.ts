import type { KeyboardEvent } from 'react'
import { flushSync } from 'react-dom'
import type { LivePlayer } from '../kit/player/live-player.ts'
import { takesArrows, takesSpace, takesText } from '../kit/watch/key-targets.ts'
import { letterOf } from '../lib/shortcuts.ts'
import type { OverlayLayer } from '../overlays/entry/layer.ts'
import { addsWords, editWords, focusStage } from './edit-words.ts'
import { nudged } from './layers/move-layer.ts'
import type { EditCommands } from './state/edit-commands.ts'
import type { EditorStore } from './state/editor-store.ts'
import { historyKey } from './state/history-key.ts'
import { canDelete } from './state/selection.ts'

interface EditorKeys {
  editor: EditorStore
  commands: EditCommands
  player: LivePlayer | null
  /** A still picture is edited. */
  isPicture: boolean
  isCropping: boolean
  /** A question or a dialog stands before the editor. */
  isCovered: boolean
  /** What had the focus after the last press by hand. */
  pressed: Element | null
  /** The last press has put a text on the video, and the film was not watched since. */
  wordsFollow: boolean
  /** The film is played or stopped. */
  onWatch: () => void
  onCropDone: () => void
  onLeave: () => void
}

const TRIM_KEYS: Partial<Record<string, 'start' | 'end'>> = { q: 'start', w: 'end' }

/** The shortcuts of the editor. They leave alone whoever uses the same key. */
export const editorKeys =
  ({
    editor,
    commands,
    player,
    isPicture,
    isCropping,
    isCovered,
    pressed,
    wordsFollow,
    onWatch,
    onCropDone,
    onLeave,
  }: EditorKeys) =>
  (event: KeyboardEvent<HTMLElement>) => {
    const { currentTarget, target, key, repeat, nativeEvent } = event
    // The page behind has shortcuts of its own.
    if (!movesChoice(event)) event.stopPropagation()
    const isInside = target instanceof Node && currentTarget.contains(target)
    if (isCovered || nativeEvent.isComposing || !isInside) return
    if (key === 'Escape') {
      if (repeat) return
      if (isCropping) return onCropDone()
      return takesText(target) ? focusStage() : onLeave()
    }
    // A hand that holds something comes first.
    const isHolding = currentTarget.matches(':active')
    const take = (action: () => void) => {
      event.preventDefault()
      if (!repeat && !isHolding) action()
    }
    if (takesText(target)) return
    // Before the next line, since radio buttons stop this key without a use for it.
    if (isCropping && key === 'Enter' && !entersItself(target)) return take(onCropDone)
    if (event.defaultPrevented) return

    const step = historyKey(nativeEvent)
    if (step) {
      event.preventDefault()
      return editor[step]()
    }
    if (event.ctrlKey || event.metaKey) return
    if (event.altKey) {
      const isTaken = isHolding || takesArrows(target)
      if (!isTaken && keepingFocus(() => commands.movePart(key))) event.preventDefault()
      return
    }

    // Letters that follow a new text are its words, and go to the field that gets the focus.
    if (wordsFollow && addsWords(target) && /^[^ ]$/u.test(key) && editWords()) return

    // Whoever has pressed a button by hand wants to see the film, and not to press it again.
    const isForFilm = target === pressed || !takesSpace(target)
    if (key === ' ' && !isPicture && isForFilm) {
      onWatch()
      return take(() => player?.toggle())
    }
    const letter = letterOf(nativeEvent)
    if (letter === 's') return take(() => commands.split())
    const edge = TRIM_KEYS[letter]
    if (edge && !isCropping) return take(() => commands.trimHere(edge))
    const { doc, selected } = editor.now()
    if ((key === 'Delete' || key === 'Backspace') && canDelete(selected, doc.clips.length)) {
      return take(() => commands.remove())
    }
    if (!key.startsWith('Arrow') || isHolding || takesArrows(target)) return
    const layer = selected?.kind === 'layer' && doc.layers.find(({ id }) => id === selected.id)
    if (layer) {
      event.preventDefault()
      nudge(editor, layer, event)
    } else if ((!selected || selected.kind === 'clip') && commands.walk(key, event.shiftKey)) {
      event.preventDefault()
    }
  }

/** A key that is held makes one step to undo. */
function nudge(editor: EditorStore, { id }: OverlayLayer, { key, shiftKey, repeat }: Press) {
  if (!repeat) editor.seal()
  editor.change({
    change: (doc) => ({
      ...doc,
      layers: doc.layers.map((layer) => (layer.id === id ? nudged(layer, key, shiftKey) : layer)),
    }),
    merge: `nudge:${id}`,
    counts: 'move',
  })
}

/** An element loses the focus when it gets another place in the page, as a moved part does. */
function keepingFocus<Result>(action: () => Result) {
  const { activeElement: focused } = document
  const result = flushSync(action)
  if (focused instanceof HTMLElement && focused !== document.activeElement) focused.focus()
  return result
}

type Press = Pick<KeyboardEvent, 'key' | 'shiftKey' | 'repeat'>

/** A group of radio buttons learns at the document that an arrow key chooses the next one. */
const movesChoice = ({ key, target }: KeyboardEvent) =>
  key.startsWith('Arrow') && target instanceof Element && target.matches('[role=radio]')

/** Whether Enter already does something there. The window of the crop leaves it to the editor. */
const entersItself = (target: EventTarget) =>
  target instanceof Element &&
  !target.matches('[data-crop-window], [role=radio], input[type=radio]') &&
  (target.closest('a, [role=link]') !== null || takesSpace(target))
