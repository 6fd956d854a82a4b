import { fileTarget } from '../file-target.ts'
import type { ChooseSaveTarget, Desktop } from '../runtime.ts'
import type { CallLayer } from '../window/layer.ts'
import { askForFile, askForFolder } from './file-dialogs.ts'

const NO_DIALOG = 'To choose a folder, this computer needs the program “zenity”.'
const DIALOG_IS_OPEN = 'Choose the place in the dialog that has opened.'
/** A system without such a dialog says so sooner. */
const COVER_AFTER_MS = 150

/**
 * Asks where files go. The system's own dialogs come first: while the browser saves a file, it asks
 * whoever closes the window whether to exit the browser. Its dialog serves where there is no other.
 */
export function createPlaceDialogs(
  layer: CallLayer,
  askInBrowser: ChooseSaveTarget,
): Pick<Desktop, 'chooseSaveTarget' | 'chooseFolder'> {
  /** The system does not know that its dialog belongs to this window, which has to wait for it. */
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
      // The browser asks only for files, and would replace one that is chosen to name its folder.
      if (folder === undefined) throw new Error(NO_DIALOG)
      return folder
    },
  }
}
