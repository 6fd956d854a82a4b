let owner = 'ov'
let count = 0

/**
 * Prefixes the ids inside a layer's drawings with the layer's id. The ids of different layers then
 * never collide, and a layer always gets the same markup.
 */
export function nameIdsAfter(layerId: string) {
  owner = layerId.replaceAll(/[^\w-]/g, '_')
  count = 0
}

/** Returns an id that is unique in the document. */
export const uid = () => `${owner}-d${(count += 1)}`
