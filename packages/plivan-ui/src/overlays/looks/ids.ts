let owner = 'ov'
let count = 0

/**
 * Begins the ids inside a layer's drawings with the id of the layer. This keeps them apart from
 * those of other layers, and a layer gets the same markup each time.
 */
export function nameIdsAfter(layerId: string) {
  owner = layerId.replaceAll(/[^\w-]/g, '_')
  count = 0
}

/** An id that nothing else in the document has. */
export const uid = () => `${owner}-d${(count += 1)}`
