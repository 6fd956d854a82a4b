import { areaOf } from './face.ts'

const KEYS = {
  '': 'home',
  home: 'home',
  generate: 'tasks',
  tasks: 'tasks',
  tickets: 'tasks',
  plivan: 'plivan',
  library: 'library',
  brands: 'brands',
  products: 'products',
  campaigns: 'campaigns',
  retargeting: 'retargeting',
  data: 'data',
  settings: 'settings',
  rules: 'settings',
} as const

export type NavKey = (typeof KEYS)[keyof typeof KEYS]

const isArea = (area: string): area is keyof typeof KEYS => Object.hasOwn(KEYS, area)

/** The rail's item that an address belongs to, or null. */
export function activeNavKey(path: string): NavKey | null {
  const area = areaOf(path)
  return isArea(area) ? KEYS[area] : null
}
