import type { Wishes } from '../../orders/order.ts'
import type { Stretch } from '../pieces.ts'

interface Look {
  wishes: Wishes
  stretch?: Stretch
  /**
   * The look to use if there is "too much" of this one. Shapes have none, as nothing is too square.
   */
  opposite?: string
}

/** What each look of the lexicon asks for */
export const LOOK_WISHES: Readonly<Record<string, Look>> = {
  light: { wishes: { tone: 'light' }, opposite: 'dark' },
  dark: { wishes: { tone: 'dark' }, opposite: 'light' },
  warm: { wishes: { tone: 'warm' }, opposite: 'cool' },
  cool: { wishes: { tone: 'cool' }, opposite: 'warm' },
  slow: { wishes: { pace: 'slow' }, opposite: 'fast' },
  fast: { wishes: { pace: 'fast' }, opposite: 'slow' },
  near: { wishes: { isNear: true }, opposite: 'far' },
  far: { wishes: { isNear: false }, opposite: 'near' },
  shorter: { wishes: {}, stretch: { times: 2 / 3 }, opposite: 'longer' },
  longer: { wishes: {}, stretch: { times: 3 / 2 }, opposite: 'shorter' },
  '1:1': { wishes: { shape: '1:1' } },
  '16:9': { wishes: { shape: '16:9' } },
  '4:5': { wishes: { shape: '4:5' } },
  '9:16': { wishes: { shape: '9:16' } },
  top: { wishes: { place: 'top' } },
  middle: { wishes: { place: 'middle' } },
  bottom: { wishes: { place: 'bottom' } },
}
