import type { Service, ServiceModule } from '../../module.ts'
import type { Change } from '../../store/store.ts'
import { putItem, type StoredItem } from '../stored-item.ts'
import { failed } from './text-version.ts'

const BEGINS_AFTER_MS = 3000
const NOT_YET = 'Videos with text cannot be drawn here yet. Your text is kept.'

/** Has the text of a row drawn into its film soon. */
export const queueDrawing = (change: Change, { id }: StoredItem) =>
  change.put('steps', {
    id: `draw-${id}`,
    kind: 'draw-text',
    subject: id,
    dueAt: new Date(Date.parse(change.at) + BEGINS_AFTER_MS).toISOString(),
  })

/**
 * Nothing here can draw text into a film yet, so each new text version fails and says so. A renderer
 * belongs here: it takes the rows whose text is "rendering" and ends each with `finished`.
 */
export const drawingSteps = ({ store }: Service): ServiceModule['steps'] => ({
  'draw-text'(change, { subject }) {
    const item = store.get('libraryItems', subject)
    if (item?.textVersion?.status === 'rendering') putItem(change, failed(item, NOT_YET))
  },
})
