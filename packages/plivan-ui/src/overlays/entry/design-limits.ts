import {
  LIBRARY_TEXT_CAPTION_LINE_MAX,
  LIBRARY_TEXT_CAPTION_LINES_MAX,
  LIBRARY_TEXT_CAPTION_STYLES,
  LIBRARY_TEXT_CLIPS_MAX,
  LIBRARY_TEXT_CROP_RATIOS,
} from '@plivan/contract/records/library-text.ts'
import { BAND, STILL } from '../engine/tables.ts'
import type { BandDirection } from './layer.ts'

/*
 * The limits of a design. Sizes are in canvas pixels, times in seconds and text lengths in visible
 * characters.
 */

export const DESIGN_LAYERS_MAX = 20
export const DESIGN_WORD_MAX = 80
export const DESIGN_LAYER_ID_MAX = 64
export const DESIGN_TRACK_MAX = 19

export const DESIGN_SCALE_MAX = 3
/** As a multiple of the canvas width. */
export const DESIGN_WIDTH_MAX = 1.1
export const DESIGN_BOX_MIN = 50
/** How far a layer may lie outside the canvas, in canvas sizes. */
export const DESIGN_OFF_CANVAS = 1
export const DESIGN_SCALE_TOLERANCE = 0.001

export const DESIGN_DURATION_MAX = 3600
export const TIME_TOLERANCE = 0.000_001

export const DESIGN_CLIPS_MAX = LIBRARY_TEXT_CLIPS_MAX
export const DESIGN_CLIP_MIN = 0.1

export const CAPTION_STYLES = LIBRARY_TEXT_CAPTION_STYLES
export const CAPTION_STYLE_NAMES = {
  highlight: 'Highlight',
  box: 'Soft box',
  one: 'One word',
  word: 'Word by word',
  clean: 'Clean',
} satisfies Record<(typeof CAPTION_STYLES)[number], string>
export const DESIGN_CAPTION_LINES_MAX = LIBRARY_TEXT_CAPTION_LINES_MAX
export const DESIGN_CAPTION_LINE_MAX = LIBRARY_TEXT_CAPTION_LINE_MAX
export const DESIGN_CAPTION_FS_MIN = 8
export const DESIGN_CAPTION_FS_MAX = 120

export const CROP_RATIOS = LIBRARY_TEXT_CROP_RATIOS
export const DESIGN_CROP_MIN = 90

export const PICTURE_SOURCES = ['logo', 'upload'] as const
export const PICTURE_NAME = 'Your picture'
/** The longer side of a new picture at scale 1. */
export const PICTURE_NATURAL_SIDE = 100
export const PICTURE_MIN_SIDE = 16
export const PICTURE_NAME_MAX = 80
export const PICTURE_ID_MAX = 200

export const BAND_DIRECTIONS = ['left', 'right'] satisfies BandDirection[]
export const BAND_SPEED_MIN = BAND.SPEED_MIN
export const BAND_SPEED_MAX = BAND.SPEED_MAX
export const BAND_SPEED_DEFAULT = BAND.SPEED_DEFAULT
export const BAND_DIM_MAX = BAND.DIM_MAX
export const STILL_REST = STILL.REST

/** The length of the video that a still picture becomes when a layer on it moves. */
export const PICTURE_CLIP_SECONDS = 5
