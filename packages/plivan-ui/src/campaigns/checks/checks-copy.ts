export const CHECKS_COPY = {
  fields: { text: 'The text', headline: 'The headline', description: 'The description' },
  links: {
    missing: 'The Link field is empty, so the ad has nowhere to go.',
    invalid: (link: string) => `The Link field ("${link}") is not a web address.`,
    foreignLink: (host: string, brand: string, sites: string) =>
      `The link goes to ${host}, which is not one of ${brand}'s sites (${sites}).`,
    otherSite: (label: string, host: string, other: string, brand: string) =>
      `${label} links to ${host}, which is ${other}'s site, but this ad is for ${brand}.`,
    otherDomain: (label: string, there: string, link: string) =>
      `${label} links to ${there} but the Link field goes to ${link}.`,
    foreign: (label: string, host: string, brand: string, sites: string) =>
      `${label} links to ${host}, which is not one of ${brand}'s sites (${sites}).`,
    otherProduct: (there: string, product: string) =>
      `The link goes to the page of ${there}, but this ad is for ${product}.`,
    mention: (label: string, other: string, brand: string) =>
      `${label} mentions ${other}, but this ad is for ${brand}.`,
  },
  lint: {
    hook: (length: number, max: number) =>
      `The first line is ${length} characters; a hook reads best under ${max}.`,
    offer: (offer: string) =>
      `No offer: neither the text, the headline nor the description says ${offer}.`,
    date: (date: string) =>
      `A deadline reads better in words ("Ends tonight") than as a date ("${date}").`,
    item: (noun: string) => `The call to action does not name the item (${noun}).`,
    tooLong: (field: string, length: number, max: number) =>
      `The ${field} is ${length} characters; the most is ${max}.`,
    banned: (found: string, subject: string) => `“${found}”: we never mention ${subject}.`,
    price: 'No prices in the copy.',
    onlyOffer: (offer: string) => `The only offer is ${offer}.`,
    noEmoji: (brand: string) => `${brand} uses no emoji.`,
    onlyEmoji: (brand: string, emoji: string) => `${brand} only uses ${emoji}.`,
    exclamation: (brand: string) => `${brand} never uses “!”.`,
    lowercase: (brand: string) => `${brand} writes in lower case.`,
    never: (brand: string, term: string) => `${brand} never says “${term}”.`,
  },
}
