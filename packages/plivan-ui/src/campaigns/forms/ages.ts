/** Meta shows ads to grown-ups only, and counts everybody above the last age as that old. */
const META_AGE_MIN = 18
const META_AGE_MAX = 65

/** An empty field sets no limit; undefined is no age at all. */
function parseAge(text: string) {
  const typed = text.trim()
  if (!typed) return null
  const age = Number(typed)
  return /^\d+$/.test(typed) && age >= META_AGE_MIN && age <= META_AGE_MAX ? age : undefined
}

/** The ages that were typed, or what is wrong with them. */
export function parseAges(min: string, max: string) {
  const [ageMin, ageMax] = [parseAge(min), parseAge(max)]
  if (ageMin === undefined || ageMax === undefined) return 'outside'
  if (ageMin !== null && ageMax !== null && ageMin > ageMax) return 'order'
  return { ...(ageMin !== null && { ageMin }), ...(ageMax !== null && { ageMax }) }
}
