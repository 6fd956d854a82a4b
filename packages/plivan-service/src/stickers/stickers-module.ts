import { AddStickerSchema, SetLogoSchema, type Sticker } from '@plivan/contract/records/account.ts'
import { DEMO_ACCOUNTS, demoId } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import type { Store } from '../store/store.ts'
import { expectUpload } from '../uploads/stored-upload.ts'

/** A picture that an organisation puts on its videos. Its logo has a fixed id. */
export interface StoredSticker extends Sticker {
  organizationId: string
}

export const logoId = (organizationId: string) => `logo-${organizationId}`

/** The address of the organisation's logo, or null. */
export const logoOf = (store: Store, organizationId: string) =>
  store.get('stickers', logoId(organizationId))?.url ?? null

/** Manages the logo and the stickers of each organisation. */
export function createStickersModule({ store, media }: Service): ServiceModule {
  /** The address of an uploaded picture. */
  function pictureAt({ organization }: Call, uploadId: string) {
    const { file, url } = expectUpload(store, organization.id, uploadId, 'uploadId')
    if (file?.mime.startsWith('image/')) return url
    return refuse('VALIDATION', 'Only a picture can be put on a video.', { field: 'uploadId' })
  }

  const put = (sticker: (newId: () => string) => StoredSticker) =>
    answerOf(
      store.commit((change) =>
        change.put(
          'stickers',
          sticker(() => change.newId('sticker')),
        ),
      ),
    )

  return {
    name: 'stickers',
    records: { edition: 1, tables: ['stickers'] },
    seed(change) {
      const pictures = media.catalogue.filter(({ kind }) => kind === 'sticker')
      for (const { email, organization, begins } of DEMO_ACCOUNTS) {
        // The pictures belong to Fern & Ember and must not appear in another shop's ads.
        if (!organization || begins) continue
        const organizationId = demoId('organization', email)
        change.put('stickers', {
          id: logoId(organizationId),
          organizationId,
          name: LOGO_NAME,
          url: media.addressOf('brand/logo-seal.png'),
          from: 'logo',
        })
        for (const { file, title, width, height } of pictures) {
          const id = change.newId('sticker')
          const url = media.addressOf(file)
          change.put('stickers', {
            id,
            organizationId,
            name: title,
            url,
            from: 'upload',
            width,
            height,
          })
        }
      }
    },
    routes: {
      'GET /api/stickers': ({ organization }) => ({
        stickers: store
          .all('stickers')
          .filter(({ organizationId }) => organizationId === organization.id)
          .toSorted((a, b) => rank(a) - rank(b) || b.createdAt.localeCompare(a.createdAt))
          .map(answerOf),
      }),
      'POST /api/stickers'(call) {
        const { uploadId, name } = call.body(AddStickerSchema)
        const url = pictureAt(call, uploadId)
        const organizationId = call.organization.id
        return put((newId) => ({ id: newId(), organizationId, name, url, from: 'upload' }))
      },
      'PUT /api/account/logo'(call) {
        const { uploadId } = call.body(SetLogoSchema)
        const url = pictureAt(call, uploadId)
        const organizationId = call.organization.id
        const id = logoId(organizationId)
        return put(() => ({ id, organizationId, name: LOGO_NAME, url, from: 'logo' }))
      },
      'DELETE /api/account/logo'({ organization }) {
        store.commit((change) => change.remove('stickers', logoId(organization.id)))
        return {}
      },
    },
  }
}

const LOGO_NAME = 'Your logo'

/** The logo comes first. */
const rank = ({ from }: Sticker) => (from === 'logo' ? 0 : 1)

const answerOf = ({ id, name, url, from, width, height }: StoredSticker): Sticker => ({
  id,
  name,
  url,
  from,
  ...(width && height && { width, height }),
})
