let owner = 'ov'
let count = 0

/**
 * Names the definitions inside a layer's drawings after the layer. So they differ from those of
 * other layers, and one layer is always drawn with the same text.
 */
export function nameIdsAfter(layerId: string) {
  owner = layerId.replaceAll(/[^\w-]/g, '_')
  count = 0
}

/** An id that nothing else in the document has. */
export const uid = () => `${owner}-d${(count += 1)}`
