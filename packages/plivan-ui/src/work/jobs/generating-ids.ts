/** The ids by which the pill in the top bar and the panel that it opens refer to each other. */
export const GENERATING_PILL_ID = 'generating-pill'
export const GENERATING_PANEL_ID = 'generating-panel'
export const GENERATING_FOLD_ID = 'generating-fold'
