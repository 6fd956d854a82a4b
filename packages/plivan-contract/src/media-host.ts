/** Where finished pictures and videos seem to come from: a public host, as with a real server. */
export const MEDIA_ORIGIN = 'https://media.plivan.example'

/** Where the demo service's previews of ads seem to come from. The window only frames Meta's hosts. */
export const META_PREVIEW_ORIGIN = 'https://plivan-demo.facebook.com'

/** Where Meta shows an ad account in the browser. The demo service plays that page too. */
export const META_ADS_MANAGER_ORIGIN = 'https://adsmanager.facebook.com'

/** The demo shop's own website. Links to it open the demo service's page of the shop. */
export const SHOP_ORIGIN = 'https://fernandember.example'
