/* Prices, sales and days. */

export const OFFERS = {
  occasion: {
    'Black Friday': 'black friday',
    'Cyber Monday': 'cyber monday',
    Christmas: 'christmas, xmas',
    'Valentine’s Day': "valentine's day, valentines day, valentine's, valentines",
    'Mother’s Day': "mother's day, mothers day",
    'Father’s Day': "father's day, fathers day",
    Halloween: "halloween, halloween's",
    Easter: "easter, easter's",
    'New Year': "new year, new year's, new years, new year's day, new years day",
    'January sale': 'january sale',
    'Summer sale': 'summer sale',
    'Winter sale': 'winter sale',
    'Spring sale': 'spring sale',
    'Autumn sale': 'autumn sale, fall sale',
  },
  /** Days that no ad here can be made for. */
  festival:
    "july 4, july 4th, july the 4th, 4th of july, the 4th of july, fourth of july, the fourth of july, independence day, thanksgiving, ramadan, eid, diwali, hanukkah, passover, st patrick's day, st patricks day, saint patrick's day, chinese new year, lunar new year, labor day, labour day, memorial day, veterans day, singles day, boxing day, women's day, womens day, earth day, pride month, back to school, advent, oktoberfest, midsummer, new year's eve",
  sale: 'sale, sales, promotion, deal, deals, offer, offers, special offer, special offers, running a promo, run a promo, start a promo, starting a promo, doing a promo, having a promo, have a promo',
  off: 'off, discount, less, lower, cheaper, reduction, rabatt',
  save: 'save, reduced by, lowered by, discounted by',
  /** Offers that are shown as the operator wrote them. */
  deal: 'half price, half off, 2 for 1, free shipping, free delivery, free postage, bogo, free returns, free gift wrapping, free gift wrap, free gift, free samples, free sample, free tasting, free trial, free entry, free parking, free installation, free fitting, free engraving, free consultation, free refills, free coffee',
  buy: 'buy, buys, spend, spends, purchase, subscribe, sign up, signs up, bring',
  get: 'get, gets, receive, receives, enjoy, take',
  /** Words that begin the condition of an offer: "20% off with code MUG10" */
  condition:
    'if, when, unless, whenever, with code, with the code, with my code, with our code, with promo code, with the promo code, with discount code, with the discount code, with coupon, use code, use the code, using code, using the code, code, on orders, on all orders, on any order, in store only, online only, only online, only in store, only in the shop, in the shop only',
  /** What an offer is for: "20% off everything in store" */
  range: 'everything, any, but, on, in, store, shop, selected, items, products, orders, purchases',
  /** Groups of people that an offer may be limited to. */
  crowd:
    'members, member, students, subscribers, newsletter subscribers, followers, teachers, nurses, seniors, pensioners, locals, new customers, new clients, regulars, first time customers, returning customers, loyal customers',
  free: 'free',
  left: 'left, left in stock, in stock, remaining in stock',
  stocks:
    'while stocks last, while stock lasts, while supplies last, while they last, until stocks last, as long as stocks last,  last few, last chance, almost gone, nearly gone, almost sold out, nearly sold out, selling fast',
  until: "until, till, til, 'til, untill, thru, through to, up until",
  ends: 'ends, sale ends, offer ends, sale starts, sale starts on, offer starts, sale begins, ends on, order by, order before, last orders, last order, last orders by, last orders on, last order date, last order date is, last orders are',
  weekday:
    'monday, tuesday, wednesday, thursday, friday, saturday, sunday, mondays, tuesdays, wednesdays, thursdays, fridays, saturdays, sundays',
  soon: 'today, tomorrow, tonight, this week, this weekend, this month, next week, next weekend, next month, the weekend, the end of the month, the end of the week, end of the month, end of the week, midnight, weekend, the end of the year, all week, all weekend, all month, all day',
  month:
    'january, february, march, april, may, june, july, august, september, october, november, december, jan, feb, mar, apr, jun, jul, aug, sep, sept, oct, nov, dec',
  nthDay: 'st, nd, rd, th',
  /** The price without an amount. */
  price:
    'price, prices, price tag, what it costs, what they cost, how much it costs, how much they cost, how much it is',
  costs:
    "costs, cost, sell it for, sell them for, sell this for, selling it for, we charge, i charge, reduced to, is reduced to, are reduced to, down to, go down to, goes down to, going down to, went down to, dropped to, lower it to, lowering it to, sells for, sell for, is priced at, priced at, goes for, it's now, are now, is now, now only, now just, now costs, on sale for, on sale at, on offer for, on offer at, for only, for just, at only, at just",
  /** Words before an amount that may be the price: "the mug for $28" */
  at: "for, at, now, currently, only, just, is, are, to, its, it's, it is, they are, was, today",
  before:
    'regular, was, were, before, instead of, used to be, used to cost, normally, usually, down from, starting at, starting from, old price, original price, regular price, normal price, usual price, full price, before it was, the normal price is, normal price is, regular price is, used to be, not, rather than, reduced from, from, rrp',
  per: 'each, a piece, apiece, a bag, a box, a bottle, a jar, a pair, a slice, a pack, a set, a bar, a tin, a month, a week, a year, per month, per week, per year, monthly, a head, per person, per piece, a portion',
  fee: 'shipping, delivery, postage, saucer, voucher, budget, deposit, credits, credit',
  /** "My budget is $50" and "we donate $5 of each" name no price. */
  otherSum:
    "budget, budgets, budget's, deposit, voucher, vouchers, gift card, gift cards, tip, donate, donates, donating, donated, raise, raised",
  /** What the shop itself pays or earns is not the price of a product. */
  pays: 'spend, spent, spending, pay, pays, paid, paying, invest, invested, earn, earned, afford, my cost is, our cost is, my costs are, our costs are, costs me, costs us, cost me, cost us, costing me, costing us',
  /** "The price has to go" asks to remove it, and "the balm has to go" to sell it. */
  goes: 'has to go, have to go, must go, needs to go',
  struck: 'struck through, crossed out, strikethrough, struck out',
  /** "A set of 4" counts no videos. */
  setOf: 'set of, series of, pack of, box of, pair of, bundle of, packs of, sets of, boxes of',
  /** "Ages 3 to 8", "5 people" and "10 cm" count no videos. */
  unit: 'cm, mm, m, km, inch, inches, feet, ft, g, kg, mg, ml, cl, l, liter, litre, liters, litres, oz, lb, lbs, years, year, months, month, weeks, week, days, day, hours, hour, times, people, persons, stars, star, customers, guests, friends, spots left, products, orders, pieces, pcs, pack, packs, percent, am, pm, colours, colors, sizes, scents, flavours, flavors',
} as const
