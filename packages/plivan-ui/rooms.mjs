import { posix, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

/** The rooms of `src` below the areas. Each may import only the ones before it. */
const BELOW = ['lib', 'core', 'kit', 'frame', 'work']
/** The rooms above the areas, which no area may import. All other folders are areas. */
const ABOVE = ['shell', 'mock']
/** Test helpers for every room. They may import everything and be imported everywhere. */
const TESTING = 'testing'

/** The areas whose folders may also import only the ones before them */
const INSIDE = {
  assistant: ['support', 'skills', 'conversation', 'dock'],
  campaigns: ['state', 'rows', 'checks', 'publish', 'operations', 'forms', 'pages'],
  suggestions: ['engine', 'marks', 'execution'],
  data: ['figures', 'home', 'reads', 'ask', 'sections', 'board', 'page'],
  editor: ['document', 'layers', 'state', 'stage', 'timeline', 'panels', 'catalogue', 'save'],
  tasks: ['model', 'state', 'parts', 'review', 'results', 'thread', 'chats'],
  wizard: ['plan', 'scripts', 'brief', 'state', 'memory', 'parts', 'steps', 'page'],
}

const SOURCES = fileURLToPath(new URL('src', import.meta.url))

/**
 * Returns why a file may not import another one, or null if it may. Both paths are relative to
 * `src`.
 */
export function refusalOf(file, imported) {
  const [room, folder] = file.split('/')
  const [otherRoom, otherFolder] = imported.split('/')
  // Files directly in `src` assemble the application and may import everything.
  const isFree = !folder || !otherFolder || [room, otherRoom].includes(TESTING)
  if (isFree) return null
  if (room === otherRoom) return insideRefusalOf(room, folder, otherFolder)
  if (heightOf(otherRoom) > heightOf(room)) {
    return `"${room}" stands below "${otherRoom}" and cannot import it. Hand it in or register it.`
  }
  const isArea = heightOf(otherRoom) === BELOW.length
  return isArea && !ABOVE.includes(room) && otherFolder !== 'entry'
    ? `Other areas reach "${otherRoom}" only through its "entry".`
    : null
}

function heightOf(room) {
  if (ABOVE.includes(room)) return BELOW.length + 1 + ABOVE.indexOf(room)
  return BELOW.includes(room) ? BELOW.indexOf(room) : BELOW.length
}

function insideRefusalOf(area, folder, otherFolder) {
  const order = INSIDE[area] ?? []
  return order.includes(folder) && order.indexOf(otherFolder) > order.indexOf(folder)
    ? `Inside "${area}", "${folder}" stands before "${otherFolder}" and cannot import it.`
    : null
}

function create(context) {
  const file = relative(SOURCES, context.filename).replaceAll(sep, posix.sep)
  function check({ source }) {
    const path = source?.value
    if (typeof path !== 'string' || !path.startsWith('.')) return
    const message = refusalOf(file, posix.join(posix.dirname(file), path))
    if (message) context.report({ node: source, message })
  }
  return {
    ImportDeclaration: check,
    ImportExpression: check,
    ExportNamedDeclaration: check,
    ExportAllDeclaration: check,
  }
}

/** For the linter, which expects a plugin as the default export */
export default { meta: { name: 'rooms' }, rules: { 'import-order': { create } } }
