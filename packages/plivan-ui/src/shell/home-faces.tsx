import { discoverHome } from '../frame/face.ts'
import { loadPart } from '../frame/load-part.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { SellerHome } from '../home/seller/seller-home.tsx'

const LaterHome = loadPart(async () => (await import('./later/later-home.tsx')).LaterHome)

/** Home is another page for a seller than for a company. */
export const HomeFaces = () => (discoverHome(usePlatform()) ? <SellerHome /> : <LaterHome />)
