import { useOnboardingMedia } from '../media/onboarding-media.ts'
import { GENERATE_EMPTY_PLACES } from '../media/places.ts'

/** Pictures for a page that has no chats yet. `poster` is null until the pictures are known. */
export function useFirstChatPictures() {
  const { of } = useOnboardingMedia()
  return GENERATE_EMPTY_PLACES.map((place) => ({ place, poster: of(place)?.poster ?? null }))
}
