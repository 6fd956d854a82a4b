import { discoverHome } from '../frame/face.ts'
import { lazyPart } from '../frame/lazy-part.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { SellerHome } from '../home/seller/seller-home.tsx'

export const EnterpriseHome = lazyPart(
  async () => (await import('../home/company/enterprise-home.tsx')).EnterpriseHome,
)

/** Sellers and companies have different Home pages. */
export const PlatformHome = () =>
  discoverHome(usePlatform()) ? <SellerHome /> : <EnterpriseHome />
