import { clipsDuration } from '../../../kit/player/clips.ts'
import { BAND, LEAD, STILL } from '../../engine/tables.ts'
import { wordTimes } from '../../entry/caption-words.ts'
import { cropWindow } from '../../entry/crop-window.ts'
import { isPicLayer } from '../../entry/layer.ts'
import type { OverlayKit } from '../../kit-scripts/kit.ts'
import { bandPeriod } from './band.ts'
import { capsHTML } from './captions-html.ts'
import { derive } from './derive.ts'
import { fitAll } from './fit-all.ts'
import { items } from './items.ts'
import { layerHTML } from './layer-html.ts'
import { locate } from './locate.ts'
import { mount, renderAt } from './render-page.ts'
import { seek } from './seek.ts'

/** Draws layers and captions as markup whose animations can be set to any second. */
export const OVERLAY: OverlayKit = {
  items,
  derive,
  layerHTML,
  fitAll,
  mount,
  renderAt,
  locate,
  clipsDuration,
  wordTimes,
  capsHTML,
  cropWindow,
  bandPeriod,
  BAND,
  isPic: isPicLayer,
  LEAD,
  seek,
  STILL,
}
