/** Meta shows ads to adults only, and its maximum age includes everyone older. */
const META_AGE_MIN = 18
const META_AGE_MAX = 65

/**
 * Returns null for an empty field, which sets no limit, and undefined for text that is not a valid
 * age.
 */
function parseAge(text: string) {
  const typed = text.trim()
  if (!typed) return null
  const age = Number(typed)
  return /^\d+$/.test(typed) && age >= META_AGE_MIN && age <= META_AGE_MAX ? age : undefined
}

/** Returns the typed ages, or which rule they break. */
export function parseAges(min: string, max: string) {
  const [ageMin, ageMax] = [parseAge(min), parseAge(max)]
  if (ageMin === undefined || ageMax === undefined) return 'outside'
  if (ageMin !== null && ageMax !== null && ageMin > ageMax) return 'order'
  return { ...(ageMin !== null && { ageMin }), ...(ageMax !== null && { ageMax }) }
}
