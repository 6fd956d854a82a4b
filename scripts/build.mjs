import { readdirSync, statSync, utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { makeFolder, projectFolder, run } from './project.mjs'

const SOURCES = ['src', 'packages', 'vite.config.ts', 'package-lock.json', '.env']
const BUILT = join(projectFolder, 'dist', 'built')

/**
 * Builds all programs if the sources have changed since the last build. Returns false when a build
 * fails.
 */
export function buildWhenOld() {
  const built = statSync(BUILT, { throwIfNoEntry: false })?.mtimeMs ?? 0
  return SOURCES.every((source) => !changedSince(join(projectFolder, source), built)) || build()
}

function build() {
  makeFolder('dist')
  console.log('Building the application …')
  const started = new Date()
  if (!run('npx', ['vite', 'build', '--app', '--logLevel', 'warn'])) return false
  writeFileSync(BUILT, '')
  // The build may have missed changes that were made while it ran.
  utimesSync(BUILT, started, started)
  return true
}

/** A folder's time changes when a file is added or removed, a file's time when it is written. */
function changedSince(path, time) {
  const found = statSync(path, { throwIfNoEntry: false })
  if (!found) return false
  if (found.mtimeMs > time) return true
  return (
    found.isDirectory() &&
    readdirSync(path).some(
      (name) => name !== 'node_modules' && changedSince(join(path, name), time),
    )
  )
}
