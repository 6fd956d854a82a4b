import { discoverHome } from '../frame/face.ts'
import { loadPart } from '../frame/load-part.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { SellerHome } from '../home/seller/seller-home.tsx'

export const EnterpriseHome = loadPart(
  async () => (await import('../home/company/enterprise-home.tsx')).EnterpriseHome,
)

/** Home is another page for a seller than for a company. */
export const HomeFaces = () => (discoverHome(usePlatform()) ? <SellerHome /> : <EnterpriseHome />)
