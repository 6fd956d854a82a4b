import type { Sticker } from '@plivan/contract/records/account.ts'
import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { clipsDuration } from '../../kit/player/clips.ts'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { takesText } from '../../kit/watch/key-targets.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import type { CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import { STILL_REST } from '../../overlays/entry/design-limits.ts'
import type { DesignWords, OverlayLayer } from '../../overlays/entry/layer.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { seekTimeForLayer, seekTimeForLine } from '../document/bars.ts'
import { onTop, sortedByTrack } from '../document/tracks.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import {
  pictureSize,
  PictureProblem,
  pictureTypeOf,
  STICKERS_COPY,
} from '../entry/sticker-pictures.ts'
import { addSticker } from '../entry/stickers-store.ts'
import type { BackgroundLightness } from '../layers/fit-colours.ts'
import { hasRoom, withNewLayer } from '../layers/layer-list.ts'
import { wordsFor } from '../layers/look-words.ts'
import { newLayer } from '../layers/new-layer.ts'
import { newPictureLayer } from '../layers/new-picture-layer.ts'
import type { MeasuredSize } from '../layers/size-layer.ts'
import type { EditorStore } from './editor-store.ts'
import { wordsBeside } from './seller-words.ts'

const COPY = TEXT_EDITOR_COPY.stickers

interface AddOptions {
  editor: EditorStore
  player: LivePlayer | null
  /** True for a still picture, false for a video. */
  isPicture: boolean
  words: DesignWords
  /** Measures a look with the given words. */
  measure: (item: string, words: DesignWords) => MeasuredSize | null
  /** The part of the canvas in which new overlays are placed. */
  area: Box
  ground: BackgroundLightness
  /** Called when the video has no room for another overlay. */
  onFull: () => void
  /** False once the editor is closed, which can happen while a picture is being read. */
  isShown: { readonly current: boolean }
}

/** Adds looks, pictures and captions to the video. */
export function addCommands({
  editor,
  player,
  isPicture,
  words,
  measure,
  area,
  ground,
  onFull,
  isShown,
}: AddOptions) {
  const { now, change } = editor
  const length = () => clipsDuration(now().doc.clips)

  function canAdd() {
    if (length() <= 0) return false
    const isFree = hasRoom(now().doc.layers)
    if (!isFree) onFull()
    return isFree
  }

  function add(layer: OverlayLayer, facts: Record<string, string>) {
    change({
      change: (doc) => {
        if (!hasRoom(doc.layers)) return doc
        const layers = withNewLayer(doc.layers, layer)
        const placed = layers.map((other) => (other === layer ? onTop(layers, layer) : other))
        return { ...doc, layers: sortedByTrack(placed) }
      },
      // An uploaded picture may arrive while the operator types, and selecting it would remove the
      // text field.
      select: takesText(document.activeElement) ? now().selected : { kind: 'layer', id: layer.id },
      counts: 'add',
    })
    const moment = player && seekTimeForLayer(layer, player.time)
    if (moment !== null) player?.jump(moment)
    track('editor_layer_added', { ...facts, layer_count_after: now().doc.layers.length })
  }

  /** Returns whether the look was added. */
  function addLook(entry: CatalogueEntry) {
    const { layers: others } = now().doc
    const own = wordsFor(entry, wordsBeside(others, words))
    const size = measure(entry.id, own)
    if (!size || !canAdd()) return false
    const layer = newLayer({ entry, words: own, size, duration: length(), others, area, ground })
    // On a picture everything shows from the start, and a new look does not move until the operator
    // animates it.
    add(isPicture ? { ...layer, start: 0, still: STILL_REST } : layer, {
      kind: 'catalogue',
      group: entry.group,
      item: entry.id,
    })
    return true
  }

  /** Returns whether the picture was added. */
  async function addPicture({ id, name, url, from, width, height }: Sticker) {
    if (!isShown.current || !canAdd()) return false
    const size = width && height ? { width, height } : await pictureSize(url).catch(() => null)
    if (!isShown.current) return false
    if (!size) {
      showFailure(COPY.unreadable(name), 'text_editor_sticker_unreadable')
      return false
    }
    // Other overlays may have been added while the picture was loading.
    if (!canAdd()) return false
    const picture = { id, src: url, name, from, ...size }
    add(newPictureLayer(picture, length(), now().doc.layers, area), {
      kind: 'own_picture',
      picture_from: from,
    })
    return true
  }

  async function uploadPicture(file: File) {
    const fileType = pictureTypeOf(file)?.replace(/^image\/(\w+).*$/, '$1')
    try {
      const sticker = await addSticker(file)
      track('sticker_uploaded', { result: 'succeeded', file_type: fileType })
      const isAdded = await addPicture(sticker)
      if (isAdded) toast.success((isPicture ? COPY.addedToPicture : COPY.added)(sticker.name))
    } catch (error) {
      const failure = error instanceof PictureProblem ? error.code : 'server'
      track('sticker_uploaded', { result: 'failed', failure, file_type: fileType })
      showFailure(error, 'text_editor_sticker_upload', () =>
        errorMessage(error, STICKERS_COPY.saveFailed),
      )
    }
  }

  function addCaptions(caps: LibraryTextCaptions) {
    const [first, second] = caps.lines
    const isBlank = first !== undefined && !second && first.text === ''
    change({
      change: (doc) => ({ ...doc, caps }),
      // An empty line is selected so that the operator can type into it.
      select: isBlank ? { kind: 'line', id: first.id } : { kind: 'caps' },
      counts: 'captions',
    })
    if (!first || !player) return
    const moments = caps.lines.map((line) => seekTimeForLine(line, player.time))
    if (!moments.includes(null)) player.jump(moments[0] ?? first.start)
  }

  return { addLook, addPicture, uploadPicture, addCaptions }
}
