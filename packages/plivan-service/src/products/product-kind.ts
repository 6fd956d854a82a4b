import { says } from '@plivan/contract/word-patterns.ts'

/** The kinds of product, with the words that name them. Ads say different things about each. */
const KINDS = {
  wear: '(?<!(?:tea|coffee) )bags?, handbags?, satchels?, totes?, wallets?, purses?, backpacks?, pouch(?:es)?, belts?, shirts?, t-?shirts?, tees?, hoodies?, sweaters?, jumpers?, dress(?:es)?, skirts?, trousers, pants, jeans, jackets?, parkas?, coats?, cardigans?, blouses?, leggings, swimsuits?, hats?, caps?, beanies?, scar(?:f|ves), (?<!oven )gloves?, socks?, shoes?, boots?, sneakers?, sandals?, rings?, earrings?, necklaces?, bracelets?, pendants?, jewel(?:le)?ry, watch(?:es)?, slippers?, mittens?, (?<!(?:wine|beer|gin|whiske?y|champagne|cocktail|shot|drinking) )glasses, sunglasses, clothes, clothing, leather',
  food: 'coffee, tea, teas, honey, jams?, chocolates?, cookies?, cakes?, bread, loaf, loaves, buns?, sauces?, wines?, beers?, gins?, juices?, snacks?, nuts, granola, spices?, olive oil, pasta, cheeses?, sourdough, brownies?, muffins?, biscuits?, burgers?, pizzas?, sausages?, stollen, croissants?, lemonades?, marmalades?, mustard, eggs?, sandwich(?:es)?, treats?, (?<!laundry )hampers?',
  care: 'soaps?, balms?, creams?, lotions?, serums?, shampoos?, oils?, wash, perfumes?, scrubs?, masks?, lipsticks?, deodorants?',
  kitchen:
    'mugs?, cups?, teapots?, bowls?, plates?, pans?, pots?, knife, knives, boards?, jars?, bottles?, trays?, coasters?, aprons?, carafes?, glass(?:es)?, ovens?, grinders?',
  home: 'candles?, lamps?, vases?, diffusers?, prints?, posters?, cushions?, pillows?, blankets?, rugs?, chairs?, stools?, armchairs?, bench(?:es)?, sofas?, cupboards?, desks?, tables?, wreaths?, bouquets?, quilts?, baskets?, clocks?, calendars?, shel(?:f|ves), ferns?, plants?, planters?, frames?, mirrors?, towels?',
  /** Common products that have no lines of their own. */
  any: 'machines?, racks?, hangers?, toys?, trains?, dolls?, puzzles?, games?, books?, notebooks?, cards?, stickers?, vouchers?, cases?, collars?, bikes?, guitars?, speakers?, chargers?, courses?, lessons?, workshops?, retreats?, massages?, manicures?, haircuts?, tours?, kits?, roses?, spoons?',
}
export type ProductKind = keyof typeof KINDS
const isKind = (name: string): name is ProductKind => name in KINDS
const THING = new RegExp(
  Object.entries(KINDS)
    .map(([kind, words]) => `(?<${kind}>${says(words).source})`)
    .join('|'),
  'giu',
)

const INDUSTRIES: Readonly<Record<string, ProductKind>> = {
  fashion: 'wear',
  clothing: 'wear',
  jewelry: 'wear',
  jewellery: 'wear',
  accessories: 'wear',
  beauty: 'care',
  food: 'food',
  kitchen: 'kitchen',
  home: 'home',
  fragrance: 'home',
}

/** Reads the kind of a product from its name, or else from the industry. */
export function kindOf({
  name,
  industry,
}: {
  name: string
  industry?: string | null
}): ProductKind {
  // A dog collar is not clothing, and a dog bowl is not kitchenware.
  if (industry === 'pets') return 'any'
  const named = kindNamed(name.split(PARTS)[0] ?? '') ?? kindNamed(name)
  return named ?? INDUSTRIES[industry ?? ''] ?? 'any'
}

/** Whether a name contains a common kind of product. */
export const isKnownThing = (name: string) => kindNamed(name) !== undefined

/** Separates a thing from its description, as in "Soap in a jar" and "Candle, coffee". */
const PARTS = /,| (?:in|with|for|from) /i

/** The last match decides: a honey candle is for the home. */
function kindNamed(name: string) {
  const { groups = {} } = [...name.matchAll(THING)].at(-1) ?? {}
  return Object.keys(groups)
    .filter(isKind)
    .find((kind) => groups[kind])
}

const OF_ANIMALS = says('dogs?, cats?, pupp(?:y|ies), kittens?, pets?, horses?')
/** Things that buyers neither wear nor keep in a room, such as things for children or gardens. */
const OF_OTHERS = says(
  'bab(?:y|ies|ys), newborns?, toddlers?, rompers?, kids?, child, children, childrens, dolls?, garden, outdoors?, seeds?, seedlings?, bedding plants?, (?:tomato(?:es)?|pepper|chilli|vegetable|veg|herb|strawberry|young|fruit) (?:plants?|trees?|bush(?:es)?)',
)

/**
 * The kind of lines that suit a product. Lines about socks do not suit baby socks, but a kids' cake
 * is food like any other.
 */
export const kindOfLines = ({ name, kind }: { name: string; kind: ProductKind }): ProductKind =>
  OF_ANIMALS.test(name) || (kind !== 'food' && OF_OTHERS.test(name)) ? 'any' : kind
