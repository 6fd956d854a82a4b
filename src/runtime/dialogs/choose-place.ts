import { fileTarget } from '../file-target.ts'
import type { ChooseSaveTarget, Desktop } from '../runtime.ts'
import type { CallLayer } from '../window/layer.ts'
import { askForFile, askForFolder } from './file-dialogs.ts'

const NO_DIALOG = 'To choose a folder, this computer needs the program “zenity”.'
const DIALOG_IS_OPEN = 'Choose the place in the dialog that has opened.'
/** A system without a dialog of its own says so sooner, and the window is not covered. */
const COVER_AFTER_MS = 150

/**
 * Asks where files go. The system's own dialogs are preferred: a browser that is saving a file asks
 * for confirmation when its window is closed. The browser's dialog is used where there is no other.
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
      // The browser can ask only for a file, and would overwrite one that is chosen to name its
      // folder.
      if (folder === undefined) throw new Error(NO_DIALOG)
      return folder
    },
  }
}
