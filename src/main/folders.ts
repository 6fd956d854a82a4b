import { lstat, mkdir } from 'node:fs/promises'
import { isAbsolute, join, normalize } from 'node:path'
import { writeFileAtomically } from '../runtime/write-file-atomically.ts'
import { diskFailure } from './files/disk-failure.ts'
import { type FileSource, isFileSource, piecesOf } from './files/file-source.ts'
import { isRelativeFilePath, safeFolderName } from './files/safe-name.ts'

export const FOLDER_PLACE_REFUSED = 'Choose the place for the new folder again.'
const FOLDER_TAKEN = 'There are too many folders of this name. Choose another name.'
export const FOLDER_REFUSED = 'Files can only be saved in a folder that was made for them.'
export const FOLDER_PATH_REFUSED = 'This file name cannot be used in the folder.'
export const FOLDER_BYTES_REFUSED = 'This file has no content that could be saved.'

const FOLDER_COPIES_MAX = 1000

interface FoldersDeps {
  downloadsDir: string
  /** The folder for all files of an automated run, which shows no dialog. Null in any other run. */
  e2eSaveDir: string | null
  /** Null when the operator cancelled. */
  chooseFolder: (startIn: string) => Promise<string | null>
}

/** Lets the page save files in new folders, and nowhere else. */
export function createFolders({ downloadsDir, e2eSaveDir, chooseFolder }: FoldersDeps) {
  const places = new Set<string>()
  /** The files of each new folder, by their names in lower case. */
  const made = new Map<string, Map<string, string>>()

  /** A name that is taken gets a number: "Export (2)". */
  async function makeNewFolder(parent: string, base: string) {
    await mkdir(parent, { recursive: true })
    for (let copy = 1; copy <= FOLDER_COPIES_MAX; copy += 1) {
      const folder = join(parent, copy === 1 ? base : `${base} (${copy})`)
      if (await makeFolder(folder)) return folder
    }
    throw new Error(FOLDER_TAKEN)
  }

  return {
    async choose() {
      const place = e2eSaveDir ?? (await chooseFolder(downloadsDir))
      if (!place || !isAbsolute(place)) return null
      const chosen = normalize(place)
      places.add(chosen)
      return chosen
    },

    async create(name: unknown, place?: unknown) {
      const parent = place == null ? (e2eSaveDir ?? downloadsDir) : chosenPlace(place)
      const folder = await withPlainFailure(makeNewFolder(parent, safeFolderName(name)))
      made.set(folder, new Map())
      return folder
    },

    async write(folder: unknown, relativePath: unknown, bytes: unknown) {
      const files = typeof folder === 'string' ? made.get(normalize(folder)) : undefined
      if (typeof folder !== 'string' || !files) throw new Error(FOLDER_REFUSED)
      if (!isRelativeFilePath(relativePath)) throw new Error(FOLDER_PATH_REFUSED)
      if (!isFileSource(bytes)) throw new Error(FOLDER_BYTES_REFUSED)
      claimName(files, relativePath)
      await withPlainFailure(writeBelow(normalize(folder), relativePath.split('/'), bytes))
    },
  }

  function chosenPlace(place: unknown) {
    const chosen = typeof place === 'string' ? normalize(place) : ''
    if (!places.has(chosen)) throw new Error(FOLDER_PLACE_REFUSED)
    return chosen
  }
}

async function writeBelow(folder: string, names: string[], bytes: FileSource) {
  let parent = folder
  for (const name of names.slice(0, -1)) {
    parent = join(parent, name)
    await makeFolder(parent)
    // A symbolic link could lead out of the folder.
    if (!(await lstat(parent)).isDirectory()) throw new Error(FOLDER_PATH_REFUSED)
  }
  await writeFileAtomically(join(parent, names.at(-1) ?? ''), piecesOf(bytes))
}

/** Rewords disk failures, whose own messages hold the system's codes and paths. */
const withPlainFailure = <Value>(work: Promise<Value>) =>
  work.catch((error: unknown) => {
    throw diskFailure(error)
  })

/** To some file systems, "Mug.png" and "mug.png" are one file: one would replace the other. */
function claimName(files: Map<string, string>, path: string) {
  const key = path.normalize('NFC').toLowerCase()
  const owner = files.get(key) ?? path
  if (owner !== path) throw new Error(FOLDER_PATH_REFUSED)
  files.set(key, path)
}

/** Returns false if the name is taken. */
async function makeFolder(path: string) {
  try {
    await mkdir(path)
    return true
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EEXIST') return false
    throw error
  }
}
