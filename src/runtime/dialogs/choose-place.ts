import { fileTarget } from '../file-target.ts'
import type { ChooseSaveTarget, Desktop } from '../runtime.ts'
import type { CallLayer } from '../window/layer.ts'
import { askForFile, askForFolder } from './file-dialogs.ts'

const NO_DIALOG = 'To choose a folder, this computer needs the program “zenity”.'
const DIALOG_IS_OPEN = 'Choose the place in the dialog that has opened.'
/** A system without its own dialog fails sooner, so the window is not covered needlessly. */
const COVER_AFTER_MS = 150

/**
 * Asks where to save files. Prefers the system's own dialogs, because a browser that is saving a
 * file asks for confirmation when its window is closed. Falls back to the browser's dialog.
 */
export function createPlaceDialogs(
  layer: CallLayer,
  askInBrowser: ChooseSaveTarget,
): Pick<Desktop, 'chooseSaveTarget' | 'chooseFolder'> {
  /**
   * The system does not know that its dialog belongs to this window, so the window is covered until
   * the dialog is answered.
   */
  async function whileCovered<Answer>(asking: Promise<Answer>) {
    const cover = () => void layer('cover', DIALOG_IS_OPEN).catch(() => {})
    const timer = setTimeout(cover, COVER_AFTER_MS)
    try {
      return await asking
    } finally {
      clearTimeout(timer)
      layer('uncover').catch(() => {})
    }
  }

  const chooseSaveTarget: ChooseSaveTarget = async (suggestedPath) => {
    const path = await whileCovered(askForFile(suggestedPath))
    if (path === undefined) return askInBrowser(suggestedPath)
    return path === null ? null : fileTarget(path)
  }

  return {
    chooseSaveTarget,
    async chooseFolder(startIn) {
      const folder = await whileCovered(askForFolder(startIn))
      // The browser's dialog can only choose a file, which it would overwrite.
      if (folder === undefined) throw new Error(NO_DIALOG)
      return folder
    },
  }
}
