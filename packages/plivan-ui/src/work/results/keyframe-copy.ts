import type { VariantKeyframe } from '@plivan/contract/records/variant.ts'
import { plural } from '../../lib/words.ts'

type Role = VariantKeyframe['role']

const ROLES: Record<Role, string> = {
  hook: 'Opening',
  product: 'Product',
  detail: 'Detail',
  end: 'Ending',
}

export const KEYFRAME_COPY = {
  name: (video: string, index: number, role: Role) => `${video}, frame ${index}: ${ROLES[role]}`,
  tag: (index: number, role: Role) => `${index} ${ROLES[role]}`,
  grid: (video: string, frames: number) => `${plural(frames, 'key frame')} of ${video}`,
}
