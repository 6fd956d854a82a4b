import { plural } from '../../lib/words.ts'
import { creativeCopy } from '../creative-copy.ts'
import { videoKindById } from '../entry/video-kinds.ts'
import { AI_PICK_TYPE, CUSTOM_TYPE, type DraftType } from './draft.ts'
import { IMAGE_SCENES } from './image-scenes.ts'

/** "2 gift reactions" */
export function typeWords({ id, label, n }: DraftType) {
  if (id === CUSTOM_TYPE) return `${n} “${label}”`
  const nouns =
    id === AI_PICK_TYPE
      ? creativeCopy.aiPick.nouns
      : (videoKindById(id) ?? IMAGE_SCENES.find((scene) => scene.id === id))?.nouns
  return nouns ? `${n} ${nouns[n === 1 ? 0 : 1]}` : plural(n, label.toLowerCase())
}
