import {
  type Brand,
  BrandSchema,
  CreateBrandSchema,
  UpdateBrandSchema,
} from '@plivan/contract/records/brand.ts'
import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { logoId } from '../stickers/stickers-module.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { expectUpload } from '../uploads/stored-upload.ts'
import { brandPictures, nameOf, brandDisplayName, pictureOf } from './brand-pictures.ts'
import { brandProfilePage } from './brand-profile-page.ts'
import { seedBrands } from './demo-brands.ts'
import { QUEUED_MS, READING_MS, readWebsite } from './read-website.ts'

/** A brand of an organisation. The store adds the timestamps. */
export interface StoredBrand extends Omit<Brand, 'createdAt' | 'updatedAt'> {
  organizationId: string
}

const answerOf = (brand: Stored<'brands'>) => BrandSchema.parse(brand)

const EmptySchema = z.object({
  email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? ''),
  fields: z.array(z.enum(['tagline', 'category', 'about', 'logoUrl'])),
})

const UNREAD = {
  analysisStatus: 'pending',
  analysisError: null,
} satisfies Partial<StoredBrand>

/** Manages brands. Each brand has a website, from which its logo and pictures are read. */
export function createBrandsModule(service: Service): ServiceModule {
  const { store, media } = service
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
    records: { edition: 2, tables: ['brands'] },
    seed: (change) => seedBrands(media, change),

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
            name: name ?? nameOf(new URL(link).hostname),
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
          const name = found.analysisStatus === 'ready' ? brandDisplayName(brand.name) : brand.name
          change.put('brands', { ...brand, ...found, name, analysedLink: brand.link })
        }
      },
    },

    pages(app) {
      brandPictures(app)
      brandProfilePage(app, service)
    },
    controls: {
      'brand-profile/empty': {
        about: 'Empties the {"fields": ["category", "logoUrl"]} of the brand profile of {"email"}',
        run(body) {
          const { email, fields } = body(EmptySchema)
          const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
          const organization = store.get('organizations', account.organizationId)
          if (!organization) return
          const brand = {
            ...organization.brand,
            ...Object.fromEntries(fields.map((field) => [field, null])),
          }
          store.commit((change) => {
            change.put('organizations', { ...organization, brand })
            if (fields.includes('logoUrl')) change.remove('stickers', logoId(organization.id))
          })
        },
      },
    },
  }
}
