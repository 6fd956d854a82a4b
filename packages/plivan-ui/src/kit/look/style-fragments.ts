/** Exact style values that several components share. */
export const AVATAR_FILL = 'bg-avatar'
export const CONTRAST_HOVER = 'hover:bg-[#e9e9ec] light:hover:bg-[#2a2c33]'
export const SHEET_SCRIM_BLUR = 'backdrop-blur-[2px]'
export const KEY_FIGURE_SPACING = 'tracking-[-0.01em]'
export const SWITCH_KNOB_SHADOW = 'shadow-[0_1px_3px_rgb(0_0_0/30%)]'
