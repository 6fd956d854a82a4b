/** "visa" as people write it. */
export function cardBrand(brand: string) {
  const name = brand.trim() || 'card'
  return name.charAt(0).toUpperCase() + name.slice(1)
}
