/** The relative luminance of a colour, from 0 to 1. The channels range from 0 to 255. */
export const luminanceOf = (r: number, g: number, b: number) =>
  0.2126 * linear(r / 255) + 0.7152 * linear(g / 255) + 0.0722 * linear(b / 255)

const linear = (channel: number) =>
  channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4
