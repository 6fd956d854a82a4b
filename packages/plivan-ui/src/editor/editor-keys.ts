import type { KeyboardEvent } from 'react'
import { flushSync } from 'react-dom'
import type { LivePlayer } from '../kit/player/live-player.ts'
import { takesArrows, takesSpace, takesText } from '../kit/watch/key-targets.ts'
import { letterOf } from '../lib/shortcuts.ts'
import type { OverlayLayer } from '../overlays/entry/layer.ts'
import { focusWordsField, focusStage, leadsToWords, STAGE_ID } from './edit-words.ts'
import { nudged } from './layers/move-layer.ts'
import type { EditCommands } from './state/edit-commands.ts'
import type { EditorStore } from './state/editor-store.ts'
import { historyKey } from './state/history-key.ts'
import { canDelete } from './state/selection.ts'

interface EditorKeys {
  editor: EditorStore
  commands: EditCommands
  player: LivePlayer | null
  /** True when editing a still picture. */
  isPicture: boolean
  isCropping: boolean
  /** True if a question or a dialog covers the editor. */
  isCovered: boolean
  /** The element that had the focus after the last click. */
  pressed: Element | null
  /**
   * True if the last press added a text or was on the video, and since then nothing has been typed and
   * the film has not been played.
   */
  wordsFollow: boolean
  /** Called when letters are shortcuts again. */
  onWordsEnd: () => void
  onCropDone: () => void
  onLeave: () => void
}

const TRIM_KEYS: Partial<Record<string, 'start' | 'end'>> = { q: 'start', w: 'end' }

/** Handles the editor's shortcuts. Elements that use the same key take precedence. */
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
    onWordsEnd,
    onCropDone,
    onLeave,
  }: EditorKeys) =>
  (event: KeyboardEvent<HTMLElement>) => {
    const { currentTarget, target, key, repeat, nativeEvent } = event
    // The page behind the editor has its own shortcuts.
    if (!movesChoice(event)) event.stopPropagation()
    const isInside = target instanceof Node && currentTarget.contains(target)
    if (isCovered || nativeEvent.isComposing || !isInside) return
    if (key === 'Escape') {
      if (repeat) return
      if (isCropping) return onCropDone()
      return takesText(target) ? focusStage() : onLeave()
    }
    // Shortcuts are disabled while the operator drags something.
    const isHolding = currentTarget.matches(':active')
    const take = (action: () => void) => {
      event.preventDefault()
      if (!repeat && !isHolding) action()
    }
    if (takesText(target)) return
    // Runs before the `defaultPrevented` check, because radio buttons cancel Enter without using
    // it.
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

    const letter = letterOf(nativeEvent)
    // Letters typed after adding or pressing a text belong in its field, except the small letters that
    // cut a text pressed on a film.
    const isOnFilm = !isPicture && target instanceof Element && target.id === STAGE_ID
    const cuts = isOnFilm && /^[sqw]$/.test(letter) && key === key.toLowerCase()
    const isWord = wordsFollow && leadsToWords(target) && /^[^ ]$/u.test(key)
    if (isWord && (cuts || focusWordsField())) {
      // After a cut, the rest of a typed "sale" must not replace the words with "ale".
      onWordsEnd()
      if (!cuts) return
    }

    // After a click on a button, the space bar plays the film instead of pressing the button again.
    const isForFilm = target === pressed || !takesSpace(target)
    if (key === ' ' && !isPicture && isForFilm) {
      onWordsEnd()
      return take(() => player?.toggle())
    }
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

/** Holding a key down creates a single undo step. */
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

/** Restores the focus to an element that loses it when it moves in the DOM, such as a moved part. */
function keepingFocus<Result>(action: () => Result) {
  const { activeElement: focused } = document
  const result = flushSync(action)
  if (focused instanceof HTMLElement && focused !== document.activeElement) focused.focus()
  return result
}

type Press = Pick<KeyboardEvent, 'key' | 'shiftKey' | 'repeat'>

/** Radio groups listen for arrow keys on the document, so these keys must not be stopped. */
const movesChoice = ({ key, target }: KeyboardEvent) =>
  key.startsWith('Arrow') && target instanceof Element && target.matches('[role=radio]')

/** Whether the element handles Enter itself. The crop window leaves it to the editor. */
const entersItself = (target: EventTarget) =>
  target instanceof Element &&
  !target.matches('[data-crop-window], [role=radio], input[type=radio]') &&
  (target.closest('a, [role=link]') !== null || takesSpace(target))
