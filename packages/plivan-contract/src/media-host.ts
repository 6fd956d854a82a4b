/** The host of finished pictures and videos. It looks public, as with a real server. */
export const MEDIA_ORIGIN = 'https://media.plivan.example'

/**
 * The host in the addresses of the demo service's ad previews. The window only frames Meta's hosts.
 */
export const META_PREVIEW_ORIGIN = 'https://plivan-demo.facebook.com'

/** Where Meta shows an ad account in the browser. The demo service imitates that page. */
export const META_ADS_MANAGER_ORIGIN = 'https://adsmanager.facebook.com'

/** The demo shop's own website. Links to it open the demo service's page of the shop. */
export const SHOP_ORIGIN = 'https://fernandember.example'
