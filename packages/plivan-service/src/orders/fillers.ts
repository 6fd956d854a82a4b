import { FILLERS, wordsOf } from '@plivan/contract/reading/sentence.ts'

/** In a request they say no more than that something is wanted, or that it should be good. */
export const REQUEST_FILLERS = wordsOf(`
  ${[...FILLERS].join(' ')}
  makes making made create creating advertising film design print produce doing order
  something anything ad ads advert adverts creative creatives content post posts story stories
  product products shop store business brand company instagram insta ig facebook fb tiktok youtube meta online
  end ends ending place
  next try nice beautiful pretty good great cool lovely simple elegant modern clean professional stunning attractive
  expensive best bestseller bestselling best-selling popular famous favourite favorite beloved special gorgeous cute fancy handmade hand-made homemade
  showing shows follow follows opening openings words text screen use mention include sure attached found took taken note notes take version change changed update least most around perfect wonderful amazing fantastic awesome super grand brilliant plenty total nicer fine thumbs
  look looks looking feel feels feeling format size
  same all both whole only exactly meant mean said called sell sells says costs still more again instead than better enough possible else
  choose pick start continue proceed over retry redo fresh new other ones once surprise
  request yo move replace switch annoying someone somebody wrong 1 prefer should must length go pace speed approved approve approves client lovers feedback otherwise cutdown cut swap boring dull kinda deliverable deliverables
  it'd that's there's think but about what different put free idea ideas
  though keep keeps work works job mind hate read price prices went after goes thing things stuff kind sort bring run everything missing see turn into sounds odd weird below underneath down somewhere anywhere
  afraid unfortunately seem seems noticed tho fix nearly almost smidge smidgen thinks oops whoops omg gosh xx hopefully ideally personally overall
  hej hola hallo shalom bonjour ciao tak danke gracias merci bitte por favor
`)
