import { mkdir, readdir, readFile, rm, symlink, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { expect, test } from 'vitest'
import {
  createFolders,
  FOLDER_BYTES_REFUSED,
  FOLDER_PATH_REFUSED,
  FOLDER_PLACE_REFUSED,
  FOLDER_REFUSED,
} from './folders.ts'
import { newFolder } from './testing/stand-ins.ts'

const bytes = Buffer.from('new')

async function setUp() {
  const root = await newFolder()
  const downloadsDir = join(root, 'Downloads')
  const chosen = join(root, 'chosen')
  const chooseFolder = async () => `${chosen}/../chosen`
  return {
    root,
    downloadsDir,
    chosen,
    folders: createFolders({ downloadsDir, e2eSaveDir: null, chooseFolder }),
  }
}

test('makes new folders and writes files into them', async () => {
  const { folders, downloadsDir, chosen } = await setUp()
  const first = await folders.create('Export')
  const second = await folders.create('../Export')
  expect([first, second]).toEqual([join(downloadsDir, 'Export'), join(downloadsDir, 'Export (2)')])

  await folders.write(first, 'Mugs/one.png', bytes)
  const stream = Object.assign(Readable.from([Buffer.from('a'), Buffer.from('b')]), { size: 2 })
  await folders.write(first, 'Mugs/one.png', stream)
  expect(await readFile(join(first, 'Mugs/one.png'), 'utf8')).toBe('ab')

  await expect(folders.create('Export', chosen)).rejects.toThrow(FOLDER_PLACE_REFUSED)
  expect(await folders.choose()).toBe(chosen)
  expect(await folders.create('Export', chosen)).toBe(join(chosen, 'Export'))
  for (const other of [downloadsDir, chosen, 7]) {
    await expect(folders.write(other, 'a.png', bytes)).rejects.toThrow(FOLDER_REFUSED)
  }
})

test.each([
  '../a.png',
  'a/../../b.png',
  '/etc/a.png',
  'C:/a.png',
  'C:a.png',
  '..\\a.png',
  'a.png:hidden',
  'a//b.png',
  './a.png',
  'CON',
  'nul.png',
  'a.png.',
  'a\0.png',
  '',
  7,
])('writes nothing to %j', async (path) => {
  const { folders, root } = await setUp()
  const folder = await folders.create('Export')
  await expect(folders.write(folder, path, bytes)).rejects.toThrow(FOLDER_PATH_REFUSED)
  expect(await readdir(root, { recursive: true })).toEqual(['Downloads', 'Downloads/Export'])
})

test('does not follow a link out of its folder', async () => {
  const { folders, root } = await setUp()
  const folder = await folders.create('Export')
  const outside = join(root, 'outside')
  await mkdir(outside)
  await writeFile(join(outside, 'a.png'), 'theirs')
  await symlink(outside, join(folder, 'sub'))
  await symlink(join(outside, 'a.png'), join(folder, 'a.png'))

  await expect(folders.write(folder, 'sub/new/b.png', bytes)).rejects.toThrow(FOLDER_PATH_REFUSED)
  await folders.write(folder, 'a.png', bytes)
  expect(await readdir(outside)).toEqual(['a.png'])
  expect(await readFile(join(outside, 'a.png'), 'utf8')).toBe('theirs')
})

test('no file replaces another whose name differs only in case', async () => {
  const { folders } = await setUp()
  const folder = await folders.create('Export')
  await folders.write(folder, 'Mug.png', bytes)
  await expect(folders.write(folder, 'mug.png', bytes)).rejects.toThrow(FOLDER_PATH_REFUSED)
})

test('a disk failure is described in words, without the paths of the system', async () => {
  const { folders, downloadsDir, root } = await setUp()
  const folder = await folders.create('Export')
  await rm(folder, { recursive: true })
  const refusal = { message: 'The folder is not there any more.' }
  await expect(folders.write(folder, 'a.png', bytes)).rejects.toMatchObject(refusal)
  await rm(downloadsDir, { recursive: true })
  await writeFile(join(root, 'Downloads'), 'a file in place of the folder')
  await expect(folders.create('Export')).rejects.not.toThrow(root)
})

test('an interrupted file leaves the older one in place', async () => {
  const { folders } = await setUp()
  const folder = await folders.create('Export')
  await folders.write(folder, 'a.png', bytes)
  const breaking = Object.assign(
    Readable.from(
      (async function* () {
        yield bytes
        throw new Error('page closed')
      })(),
    ),
    { size: 9 },
  )
  await expect(folders.write(folder, 'a.png', breaking)).rejects.toThrow('page closed')
  await expect(folders.write(folder, 'b.png', 'text')).rejects.toThrow(FOLDER_BYTES_REFUSED)
  expect(await readdir(folder)).toEqual(['a.png'])
  expect(await readFile(join(folder, 'a.png'), 'utf8')).toBe('new')
})
