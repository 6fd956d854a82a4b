import { isoDate, monthDay } from '../../lib/dates.ts'
import { dayFrom } from './dates.ts'

/** The drawings that represent the shop's pictures and videos. */
export type MockArt = 'pet' | 'coaster' | 'kit' | 'sunset'

export interface MockCreative {
  id: string
  kind: 'video' | 'image'
  art: MockArt
  title: string
  theme: string
  ratio: string
  /** The length of a video. */
  dur?: string
  status: 'ready' | 'draft'
  src: 'generated' | 'template'
  /** The campaign in which the creative runs. */
  used?: string
  /** The cost per order in dollars, and the click rate in percent. */
  perf?: { cpo: number; ctr: number }
  when: string
  whenIso: string
}

/** The creatives that the sample shop has made for its ads. */
export function buildMockCreatives(now: Date): MockCreative[] {
  const made = (days: number) => {
    const day = dayFrom(now, days)
    return { when: monthDay(day), whenIso: isoDate(day) }
  }
  return [
    {
      id: 'c-1',
      kind: 'video',
      art: 'pet',
      title: 'Pet Portrait · unboxing',
      theme: 'Valentine’s',
      ratio: '9:16',
      dur: '0:12',
      status: 'ready',
      src: 'generated',
      used: 'Pet lovers · Reels',
      perf: { cpo: 6.1, ctr: 2.4 },
      ...made(-1),
    },
    {
      id: 'c-2',
      kind: 'video',
      art: 'pet',
      title: 'Pet Portrait · love letters',
      theme: 'Valentine’s',
      ratio: '9:16',
      dur: '0:09',
      status: 'ready',
      src: 'generated',
      ...made(-1),
    },
    {
      id: 'c-3',
      kind: 'image',
      art: 'coaster',
      title: 'Coasters · hands holding',
      theme: 'Trend',
      ratio: '1:1',
      status: 'ready',
      src: 'generated',
      used: 'Gift season',
      perf: { cpo: 8.4, ctr: 1.9 },
      ...made(-3),
    },
    {
      id: 'c-4',
      kind: 'image',
      art: 'kit',
      title: 'Starter Kit · flat lay',
      theme: 'Evergreen',
      ratio: '4:5',
      status: 'ready',
      src: 'template',
      ...made(-10),
    },
    {
      id: 'c-5',
      kind: 'video',
      art: 'sunset',
      title: 'Sunset Mosaic · process',
      theme: 'Evergreen',
      ratio: '9:16',
      dur: '0:15',
      status: 'draft',
      src: 'generated',
      ...made(0),
    },
    {
      id: 'c-6',
      kind: 'image',
      art: 'pet',
      title: 'Pet Portrait · gift wrap',
      theme: 'Gift season',
      ratio: '1:1',
      status: 'ready',
      src: 'template',
      used: 'Pet lovers · Reels',
      perf: { cpo: 18, ctr: 0.7 },
      ...made(-12),
    },
    {
      id: 'c-7',
      kind: 'image',
      art: 'coaster',
      title: 'Coasters · table scene',
      theme: 'Evergreen',
      ratio: '4:5',
      status: 'ready',
      src: 'template',
      used: 'Gift season',
      perf: { cpo: 7.33, ctr: 2.1 },
      ...made(-12),
    },
    {
      id: 'c-8',
      kind: 'video',
      art: 'kit',
      title: 'Starter Kit · how-to',
      theme: 'Evergreen',
      ratio: '16:9',
      dur: '0:20',
      status: 'ready',
      src: 'generated',
      used: 'Starter Kit · how-to',
      perf: { cpo: 13.6, ctr: 1.1 },
      ...made(-7),
    },
  ]
}
