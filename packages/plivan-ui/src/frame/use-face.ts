import { usePlivan } from '../core/store/plivan-store.ts'
import {
  chatPageName,
  enterpriseModulesShown,
  faceOf,
  platformOf,
  productAdsShown,
} from './face.ts'

export const usePlatform = () => usePlivan(({ session }) => faceOf(session))

export const useEnterpriseModules = () =>
  usePlivan(({ session }) => enterpriseModulesShown(platformOf(session)))

export const useChatPageName = () => chatPageName(usePlatform())

export const useProductAds = () => usePlivan(({ session }) => productAdsShown(session))
