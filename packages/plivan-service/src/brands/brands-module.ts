import {
  type Brand,
  BrandSchema,
  CreateBrandSchema,
  UpdateBrandSchema,
} from '@plivan/contract/records/brand.ts'
import { demoId } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { expectUpload } from '../uploads/stored-upload.ts'
import { brandPictures, pictureOf } from './brand-pictures.ts'
import { QUEUED_MS, READING_MS, readWebsite } from './read-website.ts'

/** A brand of an organisation. The store adds its times. */
export interface StoredBrand extends Omit<Brand, 'createdAt' | 'updatedAt'> {
  organizationId: string
}

const answerOf = (brand: Stored<'brands'>) => BrandSchema.parse(brand)

const UNREAD = {
  analysisStatus: 'pending',
  analysisError: null,
} satisfies Partial<StoredBrand>

/** Keeps brands. Each is a shop's website, from which a logo and pictures are read. */
export function createBrandsModule({ store, media }: Service): ServiceModule {
  function find({ organization, param }: Call & { param: (name: 'id') => string }) {
    const brand = store.get('brands', param('id'))
    if (brand?.organizationId === organization.id) return brand
    return refuse('NOT_FOUND', 'This brand is not there any more.')
  }

  function readLater(change: Change, { id }: { id: string }, inMs = QUEUED_MS) {
    const dueAt = new Date(Date.parse(change.at) + inMs).toISOString()
    change.put('steps', { id: `read ${id}`, kind: 'read-brand', subject: id, dueAt })
  }

  return {
    name: 'brands',
    records: { edition: 1, tables: ['brands'] },
    seed(change) {
      const link = 'https://fernandember.example'
      change.put('brands', {
        id: change.newId('brand'),
        organizationId: demoId('organization', 'company@fernandember.example'),
        name: 'Fern & Ember',
        link,
        logoUrl: media.addressOf('brand/logo-seal.png'),
        heroUrl: null,
        shotUrl: media.addressOf('brand/website-home.webp'),
        analysisStatus: 'ready',
        analysisError: null,
        analysedLink: link,
      })
    },

    routes: {
      'GET /api/brands': ({ organization }) => ({
        brands: store
          .all('brands')
          .filter(({ organizationId }) => organizationId === organization.id)
          .map(answerOf),
      }),
      'POST /api/brands'({ organization, body }) {
        const { name, link } = body(CreateBrandSchema)
        const brand = store.commit((change) => {
          const id = change.newId('brand')
          readLater(change, { id })
          return change.put('brands', {
            id,
            organizationId: organization.id,
            name: name ?? new URL(link).hostname,
            link,
            logoUrl: null,
            heroUrl: null,
            shotUrl: null,
            analysedLink: null,
            ...UNREAD,
          })
        })
        return answerOf(brand)
      },
      'PATCH /api/brands/:id'(call) {
        const brand = find(call)
        const { name = brand.name, link = brand.link, heroUploadId } = call.body(UpdateBrandSchema)
        const heroUrl = heroUploadId
          ? expectUpload(store, brand.organizationId, heroUploadId, 'heroUploadId').url
          : brand.heroUrl
        const moved = link !== brand.link
        return answerOf(
          store.commit((change) => {
            if (moved) readLater(change, brand)
            return change.put('brands', { ...brand, name, link, heroUrl, ...(moved && UNREAD) })
          }),
        )
      },
      'DELETE /api/brands/:id'(call) {
        const { id } = find(call)
        store.commit((change) => change.remove('brands', id))
        return { ok: true }
      },
      'POST /api/brands/:id/reanalyze'(call) {
        const brand = find(call)
        return answerOf(
          store.commit((change) => {
            readLater(change, brand)
            return change.put('brands', { ...brand, ...UNREAD })
          }),
        )
      },
    },

    steps: {
      'read-brand'(change, { subject }) {
        const brand = store.get('brands', subject)
        if (!brand) return
        if (brand.analysisStatus === 'pending') {
          readLater(change, brand, READING_MS)
          change.put('brands', { ...brand, analysisStatus: 'analysing' })
        } else {
          const found = readWebsite(brand.link, (name) => pictureOf(media, brand.link, name))
          change.put('brands', { ...brand, ...found, analysedLink: brand.link })
        }
      },
    },

    pages: brandPictures,
  }
}
