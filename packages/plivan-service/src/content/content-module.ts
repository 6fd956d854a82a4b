import type { OnboardingContent, OnboardingMedia } from '@plivan/contract/records/content.ts'
import type { Service, ServiceModule } from '../module.ts'
import { ONBOARDING_CLIPS } from './onboarding-clips.ts'

/** What the maker's people choose to show: clips of the first pages. */
export function createContentModule({ media }: Service): ServiceModule {
  /** What the clip sells, and for how much. */
  const labelOf = (file: string) => {
    const slug = media.catalogue.find((entry) => entry.file === file)?.product
    const product = media.catalogue.find((entry) => entry.file === `products/${slug}.webp`)
    return product ? `${product.title}, ${product.price}` : null
  }

  const clip = ([place, name]: [string, string]): OnboardingMedia => ({
    place,
    kind: 'video',
    video: media.publicAddress(`videos/${name}.mp4`),
    poster: media.publicAddress(`videos/${name}.webp`),
    label: labelOf(`videos/${name}.mp4`),
  })

  return {
    name: 'content',
    openRoutes: {
      'GET /api/content/onboarding': (): OnboardingContent => ({
        media: Object.entries(ONBOARDING_CLIPS).map(clip),
      }),
    },
  }
}
