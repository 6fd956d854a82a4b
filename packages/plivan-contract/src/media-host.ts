/** The host of finished pictures and videos. It looks public, as that of a real server would. */
export const MEDIA_ORIGIN = 'https://media.plivan.example'

/**
 * The host in the addresses of the demo service's ad previews. The window only frames Meta's hosts.
 */
export const META_PREVIEW_ORIGIN = 'https://plivan-demo.facebook.com'

/** The host of Meta's Ads Manager. The demo service imitates its page for an ad account. */
export const META_ADS_MANAGER_ORIGIN = 'https://adsmanager.facebook.com'

/** The demo shop's own website. Links to it open the demo service's page of the shop. */
export const SHOP_ORIGIN = 'https://fernandember.example'
