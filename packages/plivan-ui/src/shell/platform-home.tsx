import { discoverHome } from '../frame/face.ts'
import { lazyPart } from '../frame/lazy-part.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { SellerHome } from '../home/seller/seller-home.tsx'

export const EnterpriseHome = lazyPart(
  async () => (await import('../home/company/enterprise-home.tsx')).EnterpriseHome,
)

/** Home is a different page for sellers and for companies. */
export const PlatformHome = () =>
  discoverHome(usePlatform()) ? <SellerHome /> : <EnterpriseHome />
