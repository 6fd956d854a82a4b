/* Words that change nothing about what is asked for. */

const COURTESIES = `
  thank you, thanks, thank you so much, many thanks, thanks a lot, thanks in advance, thx, ty, cheers, please, pls, plz, kindly,
  hi, hello, hey, hi there, hello there, dear team, good morning, good afternoon, good evening, good day, morning all,
  would you be so kind, would you be so kind as to, if you could, if you can, if possible, if that's possible, if it's possible, if that is possible, if you don't mind, if that's ok, if that's okay, if it's not too much trouble, when you have a moment, when you get a chance, whenever you have time, if you have time, if you have a moment, if that works, when you have time, when you get time, when you can, when you get a minute, when you have a minute, could you do me a favour, do me a favour,
  i was wondering if, i was wondering if you could, i'm wondering if, i wonder if you could, do you think you could, would it be possible to, would it be possible, is it possible to, is there a way to, is there any chance, any chance of, any chance, would you mind, would you be able to, are you able to, could you possibly,
  go ahead, how about, what about, will do, would do, is plenty, are plenty, not bad, not bad at all, isn't it, aren't they, don't you think,
  had a think, i had a think, been thinking, i've been thinking, on second thought, on second thoughts, will be fine, would be fine, will be enough, would be enough, for the moment, at the moment, nothing to change, nothing else, change nothing else, no changes, no other changes, no more changes, never mind, nevermind, that's it, that's all, everything's great, everything's fine, i find it, i find, i found it, ooh, oh no, ps, p.s., hold on, hang on, scrap that, yay, yikes, eek, aww, hmmm, what do you reckon, i'm not sure, not sure, while you're at it, while you are at it, while we're at it, my bad, my mistake, my fault, i'm happy to go with, i'm happy with, happy to, i'm happy to, ok so, okay so, right so, well so, so yeah, quick one, quick question, looking good, looking great, looks good, looks great, what do you think, sorry to be a pain, sorry for the trouble, does that make sense, makes sense, after all, i hope that's ok, hope that's ok, i hope that's okay, hope that's okay, can't wait, cant wait, nearly happy, almost happy, for now, this time, next time, as we discussed, as agreed, apart from that, other than that, besides that, apart from this, quick favour, ta, xx, xxx, x,
  a small change, small change, 1 small change, little change, 1 little change, tiny change, quick change, minor change, small tweak, 1 small tweak, little tweak, 1 tweak, small thing, 1 small thing, little thing, 1 little thing, 1 tiny thing, does that cost extra, does it cost extra, does that cost more, does it cost more, will that cost extra,
  sorry to bother you, sorry to bother you again, excuse me, no rush, no hurry, have a nice day, have a great day, have a nice weekend, i hope you are well, hope you're well, i hope this finds you well,
  incl. shipping, incl. delivery, incl. vat, incl. tax, including shipping, incl shipping, shipping included, including delivery, delivery included, including vat, incl vat, plus vat, including tax, incl tax, plus tax,
  stays the same, stay the same, is the same, are the same, remains the same, stays as it is, stay as they are,
  at the moment, atm, last day, last days, last day of, last days of,
  any more, anymore, any longer, if you want, if you like, if needed, if it fits, if that helps,
  kick off, kick off with, it'd be ace, it'd be ace to, it'd be grand, it'd be grand to, nothing over, nothing longer than, not over, under, less than, no longer than, not longer than, no more than, not more than, at most, at maximum, maximum, max, up to, around, roughly, more or less,
  soft light, soft lighting, natural light, natural lighting, gift idea, gift ideas, a gift, a present, a great gift, a perfect gift, after the discount, after discount, in english,
  it would be great if, it would be nicer if, would be nicer if, it would be better if, would be better if, it would be nice if, it'd be great if, it would be lovely if, that would be great, that would be nice, that'd be great, would be great, would be nice, would be lovely, would be grand, would be perfect,
  if i'm honest, to be honest, tbh, btw, by the way, i think, i guess, i suppose, you know, you see, fyi, as discussed, as always, as usual,
  hand made, home made, best selling, a better 1, a better photo, a better picture, tell a story, tells a story, start over, last week, last month, last year, last time, version 1, version 2, version 3, post it, post this, as attached, can't decide between, can't decide, either way, a couple of things, a few things, 2 things, 3 things, 1 thing, 1 more thing, another thing, 1 last thing, at all, or something, or so, or whatever, on it, in it, on them, in them, on that, like it, like that one, like this one, like that, like this, from it,
  for me, for us, for my shop, for our shop, for the shop, for my store, for our store, for my business, for my brand, for our brand, for our website, for my website, for the website, for my customers, for our customers, for my page, for our page, for my feed, for the feed, for our feed,
  for instagram, for insta, for facebook, for fb, for social media, for socials, for social, for meta, for ig, for the ads, for ads, for ads manager, on screen, on the screen, on instagram, on facebook, on tiktok, on social media, for instagram and facebook, for facebook and instagram,
  on my phone, on her phone, on his phone, on their phone, on our phone, on a phone, on the phone, on my laptop, on my computer, every day, for every day, would be better, might be better, would look better, is better, is enough, is fine, as it is, as they are, as is, as before, as soon as possible, asap, before then, by then, until then, by friday, by monday, right now, right away, just now
`
/** Single words that may stand in any sentence. */
const FILLERS = `
  it you u your i we me us ok okay yes yeah yep well now just then maybe perhaps quickly also really actually basically honestly anyway
  is are be am do does did can could will would may might shall let got get gets go going
  want wants wanted need needs like love tell give make making made create creating have has having had
  this that these those there here its their them they to of for with by as at so very quite some any
  new nice beautiful pretty good great cool lovely simple elegant modern clean professional stunning attractive best bestselling popular famous favourite favorite special gorgeous cute fancy handmade perfect wonderful amazing fantastic awesome super brilliant fine fresh catchy eye catching engaging classy stylish little own whole
  instagram insta ig facebook fb tiktok youtube meta social media online reel-style organic sponsored marketing promotional advertising product products shop store brand company business item items
  thing things stuff something anything one ones only exactly again once still together kind
  team guys dear mate hmm hm um uh oh ah wow omg lol haha yo cheers
  mine lets ours n been done reduce limit finally spelled spelt spelling meant supposed asked ordered wanted tried everything's fit fits suit suits match matches total myself ourselves yourself themselves typo idk imo rn r ur teh bro u're i'll we'll you'll im id ill ive makes print doing expensive bestseller best beloved shows follow follows taken changed update least most plenty nicer thumbs feeling said called else surprise request wrong approved approve approves client lovers feedback otherwise cutdown deliverable deliverables what though work job hate went bring missing odd weird below underneath anywhere unfortunately seem noticed tho fix nearly almost smidge smidgen thinks oops whoops gosh xx hopefully ideally personally overall hej hola hallo shalom bonjour ciao tak danke gracias merci bitte por favor
  see next launching promote promoting advertise push launch feature present bunch number yet afraid sure stay stays remain needed due notes note quick free page header attached website choose pick continue proceed start over redo retry leave take keep keeps put set move place somewhere different similar hiya heya howdy nope yup alright smth lah na sick dope killer hype cracking wee lil goodness folks
  sell sells selling lowered dropped raised comes coming ready soon possible pleasee plase please idea quality hd hello hi hey
  proud usual finally following type subject besides either deserves deserve shine fresh proper decent polished bother trouble hassle crisp tidy neat stylish
  format size english someone somebody time up
`
const plain = (words: string) =>
  words
    .split(/,\s*/)
    .map((phrase) => phrase.trim())
    .filter(Boolean)

export const COURTESY = {
  courtesy: { '': plain(COURTESIES).join(', ') },
  filler: { '': FILLERS.trim().split(/\s+/).join(', ') },
} as const
