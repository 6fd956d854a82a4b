import { join } from 'node:path'
import type {
  ExampleAd,
  OnboardingContent,
  OnboardingMedia,
  Trend,
} from '@plivan/contract/records/content.ts'
import { fileAnswer } from '../http/file-answer.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { mimeOf } from '../media/mimes.ts'
import type { App, Service, ServiceModule } from '../module.ts'
import { EXAMPLE_ADS } from './example-ads.ts'
import { ONBOARDING_CLIPS } from './onboarding-clips.ts'
import { TRENDS } from './trends.ts'

/** Serves the clips for the sign-in window and onboarding, and the example ads. */
export function createContentModule({ media }: Service): ServiceModule {
  const entryOf = (file: string) => media.catalogue.find((entry) => entry.file === file)

  /** Returns the name and price of the product in the clip. */
  const labelOf = (file: string) => {
    const product = entryOf(`products/${entryOf(file)?.product}.webp`)
    return product ? `${product.title}, ${product.price}` : null
  }

  // Uses small copies without sound, because the browser keeps a dozen decoded frames of each
  // playing clip in memory.
  const clip = ([place, name]: [string, string]): OnboardingMedia => ({
    place,
    kind: 'video',
    video: media.addressOf(`clips/${name}.mp4`),
    poster: media.addressOf(`clips/${name}.webp`),
    label: labelOf(`videos/${name}.mp4`),
  })

  const exampleAd = ({
    title,
    hasNoPoster,
    ...example
  }: (typeof EXAMPLE_ADS)[number]): ExampleAd => ({
    aspect: '9:16',
    ...example,
    title: title ?? entryOf(`videos/${example.id}.mp4`)?.title ?? '',
    video: media.addressOf(`examples/${example.id}.mp4`),
    ...(!hasNoPoster && { poster: media.addressOf(`examples/${example.id}.webp`) }),
  })

  const trend = (slide: (typeof TRENDS)[number]): Trend => ({
    ...slide,
    clip: media.addressOf(`trends/${slide.id}.mp4`),
    poster: media.addressOf(`trends/${slide.id}.webp`),
  })

  return {
    name: 'content',
    routes: {
      'GET /api/home/trends': () => ({ trends: TRENDS.map(trend) }),
      'GET /api/inspiration': () => ({ ads: EXAMPLE_ADS.map(exampleAd) }),
    },
    pages: showExamples,
    openRoutes: {
      'GET /api/content/onboarding': (): OnboardingContent => ({
        media: Object.entries(ONBOARDING_CLIPS).map(clip),
      }),
    },
  }
}

/** The example ads are public, so their addresses need not be secret. */
function showExamples(app: App) {
  for (const { id } of EXAMPLE_ADS) {
    for (const file of [`${id}.mp4`, `${id}.webp`]) {
      app.get(`/examples/${file}`, ({ req }) =>
        fileAnswer(req.raw, join(mediaFolder, 'examples', file), mimeOf(file)),
      )
    }
  }
}
