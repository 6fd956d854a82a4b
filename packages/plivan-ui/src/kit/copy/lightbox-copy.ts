export const LIGHTBOX_COPY = {
  open: (name: string) => `Preview ${name} in full size`,
  openOriginal: 'Open original ↗',
  failed: 'This file could not be loaded',
}
