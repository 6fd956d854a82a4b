import type { MetaPlacements } from '@plivan/contract/records/meta-write.ts'

const PLATFORMS: Readonly<Record<string, readonly string[]>> = {
  facebook: ['facebook'],
  instagram: ['instagram'],
  both: ['facebook', 'instagram'],
}

/** Undefined lets Meta choose where the ads show. */
export function placementsOfChoice(choice: string): MetaPlacements | undefined {
  const platforms = PLATFORMS[choice]
  return platforms && { publisherPlatforms: [...platforms] }
}
