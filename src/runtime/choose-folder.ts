import { rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { askForFolder } from './folder-dialog.ts'
import type { ChooseSaveTarget } from './runtime.ts'

/** Asks for a folder; without a folder dialog, for the place of a file that then disappears. */
export async function chooseFolder(startIn: string, chooseSaveTarget: ChooseSaveTarget) {
  const folder = await askForFolder(startIn)
  if (folder !== undefined) return folder
  const target = await chooseSaveTarget(join(startIn, 'Save files here'))
  if (!target) return null
  await target.write(nothing())
  await rm(target.path)
  return dirname(target.path)
}

async function* nothing(): AsyncGenerator<Uint8Array> {}
