import type { MetaPlacements } from '@plivan/contract/records/meta-write.ts'

const PLATFORMS: Readonly<Record<string, readonly string[]>> = {
  facebook: ['facebook'],
  instagram: ['instagram'],
  both: ['facebook', 'instagram'],
}

/** Returns undefined to let Meta choose where the ads are shown. */
export function placementsOfChoice(choice: string): MetaPlacements | undefined {
  const platforms = PLATFORMS[choice]
  return platforms && { publisherPlatforms: [...platforms] }
}
