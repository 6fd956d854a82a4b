export const SPLIT_COPY = {
  edge: 'Width of the list',
  edgeHint: 'Drag to change the width, double-click to reset it',
  back: 'Back to the list',
}
