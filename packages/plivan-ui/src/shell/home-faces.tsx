import { discoverHome } from '../frame/face.ts'
import { loadPart } from '../frame/load-part.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { SellerHome } from '../home/seller/seller-home.tsx'

export const EnterpriseHome = loadPart(
  async () => (await import('../home/company/enterprise-home.tsx')).EnterpriseHome,
)

/** Home is a different page for sellers and for companies. */
export const HomeFaces = () => (discoverHome(usePlatform()) ? <SellerHome /> : <EnterpriseHome />)
