import type { OnboardingContent, OnboardingMedia } from '@plivan/contract/records/content.ts'
import type { Service, ServiceModule } from '../module.ts'
import { ONBOARDING_CLIPS } from './onboarding-clips.ts'

/** The clips that the sign-in window and the first pages show. */
export function createContentModule({ media }: Service): ServiceModule {
  /** The name and price of the product in the clip. */
  const labelOf = (file: string) => {
    const slug = media.catalogue.find((entry) => entry.file === file)?.product
    const product = media.catalogue.find((entry) => entry.file === `products/${slug}.webp`)
    return product ? `${product.title}, ${product.price}` : null
  }

  const clip = ([place, name]: [string, string]): OnboardingMedia => ({
    place,
    kind: 'video',
    video: media.addressOf(`videos/${name}.mp4`),
    poster: media.addressOf(`videos/${name}.webp`),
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
