import { creativeCopy } from '../creative-copy.ts'
import { videoKindById } from '../entry/video-kinds.ts'
import { type CreativeDraft, CUSTOM_TYPE } from '../plan/draft.ts'
import { type ScriptSlot, slotsOf } from './script-slots.ts'

/** The type of a video within a sentence: "the scene in use", not "the in use". */
function nameOf({ type, kind, ai, label }: ScriptSlot) {
  if (type === CUSTOM_TYPE) return label
  const name = videoKindById(kind)?.nouns[0] ?? label.toLowerCase()
  return ai ? creativeCopy.aiPick.picked(name) : name
}

/** How much the videos say: "full sentences in 3", "few words in the close-up". */
export function lookSoundPairs(draft: CreativeDraft) {
  const { inAll, inOne, inSome, ...sounds } = creativeCopy.lookSound
  const videos = slotsOf(draft)
  return (['talk', 'none'] as const).flatMap((sound) => {
    const alike = videos.filter(({ lookSound }) => lookSound.sound === sound)
    const [name, another] = new Set(alike.map(nameOf))
    if (!name) return []
    if (alike.length === videos.length) return [inAll(sounds[sound])]
    return [another ? inSome(sounds[sound], alike.length) : inOne(sounds[sound], name)]
  })
}

/** "Living room, full sentences" */
export const lookSoundLabel = ({ look, sound }: ScriptSlot['lookSound']) =>
  [look, creativeCopy.lookSound[sound]].filter(Boolean).join(', ')
