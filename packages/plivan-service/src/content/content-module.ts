import type {
  ExampleAd,
  OnboardingContent,
  OnboardingMedia,
} from '@plivan/contract/records/content.ts'
import type { Service, ServiceModule } from '../module.ts'
import { EXAMPLE_ADS } from './example-ads.ts'
import { ONBOARDING_CLIPS } from './onboarding-clips.ts'

/** The clips that the sign-in window and the first pages show, and ads to start from. */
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

  const exampleAd = (example: (typeof EXAMPLE_ADS)[number]): ExampleAd => {
    const file = `videos/${example.id}.mp4`
    return {
      ...example,
      title: media.catalogue.find((entry) => entry.file === file)?.title ?? '',
      video: media.addressOf(file),
      poster: media.addressOf(`videos/${example.id}.webp`),
      aspect: '9:16',
    }
  }

  return {
    name: 'content',
    routes: {
      'GET /api/inspiration': () => ({ ads: EXAMPLE_ADS.map(exampleAd) }),
    },
    openRoutes: {
      'GET /api/content/onboarding': (): OnboardingContent => ({
        media: Object.entries(ONBOARDING_CLIPS).map(clip),
      }),
    },
  }
}
