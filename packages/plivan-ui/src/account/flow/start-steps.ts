import type { Upload } from '@plivan/contract/records/upload.ts'
import { useBrandsStore } from '../../brands/entry/brands-store.ts'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { saveOnboarding, storeOnboarding } from '../gate/onboarding-record.ts'
import { domainOfWebsite, isName } from './addresses.ts'
import { failed } from './failure-words.ts'
import { NO_ERROR, type SignInState, type SignInStore } from './sign-in-state.ts'
import { keepPhotos } from './start-photos.ts'
import { recordOf, tellIndustry } from './start-record.ts'
import { createWebsiteReading } from './website-reading.ts'

/** The operations of the start steps, the last of which opens the application. */
export function createStartSteps({ getState, setState }: SignInStore, onEnter: () => void) {
  const saveProgress = () => saveOnboarding(recordOf(getState(), null))
  const website = createWebsiteReading({ getState, setState }, () => void saveProgress())

  async function enterPlivan(changes: Partial<SignInState> = {}) {
    setState({ ...changes, busy: true, ...NO_ERROR })
    const record = recordOf(getState(), new Date().toISOString())
    try {
      await storeOnboarding(record)
    } catch (error) {
      setState((state) => failed(error, state))
      return
    }
    void tellIndustry(record)
    onEnter()
  }

  return {
    leave: website.leave,
    resumeSite: website.resume,

    saveAnswers: async (
      answers: Partial<Pick<SignInState, 'who' | 'joined' | 'brand' | 'brandId'>>,
    ) => {
      setState(answers)
      await saveProgress()
    },

    /** Saves the operator's name. Resolves to false when the step cannot continue. */
    async saveName() {
      const name = getState().name.trim()
      if (!isName(name)) {
        setState({ error: AUTH_COPY.who.nameError })
        return false
      }
      const { session } = usePlivan.getState()
      if (!session || session.user.name === name) return true
      setState({ busy: true, error: null })
      try {
        const user = await api.accountName({ name })
        usePlivan.setState({ session: { ...session, user } })
        setState({ busy: false, name: user.name })
        return true
      } catch (error) {
        setState((state) => failed(error, state))
        return false
      }
    },

    submitWhat: () => {
      const { what, thing } = getState()
      const thing_length = thing.trim().length
      track('what_submitted', {
        what,
        outcome: what ? 'ok' : 'invalid',
        thing_provided: thing_length > 0,
        thing_length,
      })
      if (!what) {
        setState({ error: AUTH_COPY.what.error })
        return
      }
      setState({ step: 'link', error: null })
      void saveProgress()
    },

    setWebsite(next: string) {
      const { website: held, brand, brandId, reading, readFailed } = getState()
      const moved = domainOfWebsite(next) !== domainOfWebsite(held)
      if (readFailed || (moved && (brand || brandId || reading))) website.drop()
      setState({ website: next, ...NO_ERROR })
    },

    async readSite() {
      const { busy, reading } = getState()
      if (!busy && !reading) await website.read()
    },

    /** The first press reads a typed website; the next one continues. */
    async submitLink() {
      const { busy, uploading, website: typed, brand, reading, readFailed } = getState()
      // Continuing before the server has created the brand would lose the website.
      if (busy || uploading || (reading && !brand)) return
      if (typed.trim() && !brand && !readFailed) {
        await website.read()
        return
      }
      track('link_submitted', { action: 'continue', website_provided: Boolean(typed.trim()) })
      const name = getState().brandName.trim()
      setState({ busy: true })
      // Only a failed brand is removed. One that is still being read already names the shop.
      if (brand?.analysisStatus === 'failed') website.drop()
      else website.leave()
      if (brand && !readFailed && name && name !== brand.name) {
        // When this fails, the brand keeps its old name.
        await useBrandsStore
          .getState()
          .update(brand.id, { name })
          .catch(() => {})
      }
      // If saving fails, the next press must not read the same website again.
      await enterPlivan({ reading: false, readFailed })
    },

    async skipLink() {
      const { busy, uploading } = getState()
      if (busy || uploading) return
      track('link_submitted', { action: 'skip' })
      website.drop()
      await enterPlivan({ website: '', brandName: '' })
    },

    async addPhotos(files: readonly File[]) {
      // Some systems report no type for HEIC photos.
      const pictures = files.filter(({ type }) => !type || type.startsWith('image/'))
      if (pictures.length === 0 || getState().uploading) return
      setState({ uploading: true, ...NO_ERROR })
      const added: Upload[] = []
      try {
        for (const picture of pictures) added.push(await api.uploads.file(picture))
      } catch (error) {
        setState({ error: errorMessage(error, AUTH_COPY.link.photoFailed) })
      }
      setState(({ photos }) => ({ photos: [...photos, ...added], uploading: false }))
      if (added.length === 0) return
      keepPhotos(getState().photos)
      await saveProgress()
    },

    enterCompany: () => enterPlivan(),
  }
}
