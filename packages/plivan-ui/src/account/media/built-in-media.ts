import { AUTH_COPY } from '../auth-copy.ts'
import balm from './stills/balm.webp'
import candlePhoto from './stills/candle-photo.webp'
import candle from './stills/candle.webp'
import diffuser from './stills/diffuser.webp'
import fern from './stills/fern.webp'
import giftBox from './stills/gift-box.webp'
import handWash from './stills/hand-wash.webp'
import lamp from './stills/lamp.webp'
import mugs from './stills/mugs.webp'
import other from './stills/other.svg'
import place from './stills/place.svg'
import soap from './stills/soap.webp'
import tapers from './stills/tapers.webp'
import teapot from './stills/teapot.webp'
import vase from './stills/vase.webp'

interface BuiltIn {
  poster: string
  label: string | null
}

const still = (poster: string, label: keyof typeof AUTH_COPY.clips | null = null): BuiltIn => ({
  poster,
  label: label && AUTH_COPY.clips[label],
})

/** Stills for places that the server has no clip for. They are small enough to bundle. */
export const BUILT_IN_MEDIA: Readonly<Record<string, BuiltIn>> = {
  'signup-1-photo': still(candlePhoto),
  'signup-1-video': still(candle),
  'signup-2-left': still(handWash, 'handWash'),
  'signup-2-big': still(lamp, 'lamp'),
  'signup-2-right': still(vase, 'vase'),
  'signup-3-a1': still(tapers),
  'signup-3-a2': still(fern),
  'signup-3-a3': still(soap),
  'signup-3-b1': still(diffuser),
  'signup-3-b2': still(giftBox),
  'signup-3-b3': still(candle),
  'signup-3-c1': still(mugs),
  'signup-3-c2': still(balm),
  'signup-3-c3': still(teapot),
  'signup-4-instagram': still(soap),
  'signup-4-tiktok': still(diffuser),
  'signup-4-facebook': still(giftBox),
  'what-card-home': still(candle),
  'what-card-care': still(soap),
  'what-card-kitchen': still(teapot),
  'what-card-product': still(giftBox),
  'what-card-place': still(place),
  'what-card-other': still(other),
  'what-panel-home-left': still(vase, 'vase'),
  'what-panel-home-right': still(lamp, 'lamp'),
  'what-panel-care-left': still(soap, 'soap'),
  'what-panel-care-right': still(handWash, 'handWash'),
  'what-panel-kitchen-left': still(teapot, 'teapot'),
  'what-panel-kitchen-right': still(mugs, 'mugs'),
  'what-panel-product-left': still(giftBox, 'giftBox'),
  'what-panel-product-right': still(fern, 'fern'),
  'what-panel-place-left': still(tapers, 'tapers'),
  'what-panel-place-right': still(vase, 'vase'),
  'what-panel-other-left': still(diffuser, 'diffuser'),
  'what-panel-other-right': still(candle, 'candle'),
  'what-panel-none-left': still(tapers, 'tapers'),
  'what-panel-none-right': still(balm, 'balm'),
  'generate-empty-1': still(vase),
  'generate-empty-2': still(candle),
  'generate-empty-3': still(soap),
}
