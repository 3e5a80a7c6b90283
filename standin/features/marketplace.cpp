/*
 * Runs a shop of raffles and products: it lists them, takes crystals and rubies for them, and
 * hands out prizes and pieces when their time comes. Items and undecided purchases live in the
 * memory of one Marketplace, while tickets, things and the last ticket number stand in what the
 * player and the house keep. Requests reach the items through All, which first works out each
 * current start. A purchase is carried out at once, but its answer waits in pending until the
 * client has asked often enough. Draws and pick-ups come back later, under the names that the
 * block at the end registers with the house.
 */
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"

// Raffles and things for crystals and rubies. One raffle is drawn two minutes after the casino opened; each begins anew
// some time after its draw. Purchases are decided at the third question; one thing is sold out for whoever tries to buy
// it. A player's tickets stand in his kept "tickets": {"1": {"start": ..., "own": [4201]}}, and what he has bought or
// won as "things".
namespace standin {
namespace {

// Times are in milliseconds here, so a day is 86,400,000.
constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;
constexpr int asksUntilDecided = 3;

// As answers/tables/marketplace.json has them.
struct Item {
  int id = field("id");
  bool isRaffle = field("isRaffle");
  std::string english = field("english"), russian = field("russian"), picture = field("picture");
  // Product puts these right behind the names with nothing between, so the text has to bring its
  // own space or punctuation.
  std::string toldEnglish = field("toldEnglish"), toldRussian = field("toldRussian");  // on its page, besides its name
  double crystals = field("crystals"), rubies = field("rubies");
  double hours = field("hours");       // until the draw or the sale; below 0 it was before the casino opened
  // Zero differs between the two kinds: TakeTickets takes it as no limit, while in TakeProduct a
  // player without a single piece has already reached it.
  int limit = field("limit");          // tickets a player may have, or pieces
  std::string prize = field("prize");  // what the purse knows; else a thing
  double amount = field("amount", 1);
  // ListAll only passes this on; ListNearest leaves out whatever is not for "ALL".
  std::string visibility = field("visibility", "ALL");
  std::vector<std::string> statuses = field("statuses");
  bool isDigital = field("isDigital"), isGone = field("isGone");  // gone: somebody has bought the last one
  // A number other than zero also makes the raffle count as drawn and over, and TicketsOf then
  // keeps its record whatever the start is.
  int winning = field("winning");                                 // the ticket that was drawn before
  // Not from the table: each call of All sets it anew from the opening time and hours. For a
  // raffle it is the draw, for a product the beginning of the sale.
  long long start = 0;
};

// A purchase that is already settled: its finished answer, and how often the client has asked for
// it.
struct Pending {
  Json answer;
  int asks = 0;
};

// After the constructor, items neither grows nor shrinks, so references from All and Find stay
// valid. The start inside them can still move with the next call of All.
class Marketplace {
 public:
  explicit Marketplace(House& house) : house(house) {
    Json table = ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/marketplace.json");
    items = engine::ReadValue<std::vector<Item>>(table["items"]);
    // Goes round the entries of "over", which therefore needs at least one. The last round, i =
    // 29, makes id 129, a start 24 * 33 = 792 hours before the opening and winning ticket 329.
    // Find takes the first match, so "items" must not use the ids from 100 to 129.
    for (int i = 0; i < 30; ++i) {  // long over
      Item& old = items.emplace_back(engine::ReadRecord<Item>(table["over"][i % int(table["over"].Size())]));
      old.id = 100 + i;
      old.hours = -24 * (4 + i);
      old.winning = 300 + i;
    }
  }

  void Join(Player& player) const;
  void Draw(Player& player, const Json& id);
  void MoveOn(Player& player, const Json& id);
  std::string Broadcast(const Call& call);

  Json ListAll(Visit& visit) {
    Json list = Json::List();
    for (const Item& item : All()) list.Add(Small(*visit.player, item));
    return Json::Object({{"items", list}});
  }
  // What comes next.
  Json ListNearest(Visit&) {
    // A copy, so that dropping and sorting leave items alone. A raffle in the pause after its draw
    // still has its old start and is missing here until All moves it on.
    std::vector<Item> next = All();
    std::erase_if(next, [&](const Item& one) { return one.start <= house.Now() || one.visibility != "ALL"; });
    std::ranges::sort(next, {}, &Item::start);
    Json list = Json::List();
    for (size_t i = 0; i < std::min<size_t>(next.size(), 3); ++i)
      list.Add(Json::Object({{"image", house.Picture(next[i].picture)},
                             {"startDate", std::to_string(next[i].start)},
                             {"itemType", next[i].isRaffle ? "RAFFLE" : "PRODUCT"}}));
    return Json::Object({{"items", list}, {"scrollInterval", 5}, {"scrollDuration", 0.6}});
  }
  Json ListBought(Visit& visit) { return Json::Object({{"items", visit.player->kept["things"]}}); }
  Json TellRaffle(Visit& visit) { return Raffle(*visit.player, Find(visit.stars[0])); }
  Json TellProduct(Visit& visit) { return Product(*visit.player, Find(visit.stars[0])); }
  Json BuyTickets(Visit& visit) {
    int count = static_cast<int>(visit.body["countTickets"].Int());
    return Paid(visit, Later(TakeTickets(*visit.player, Find(visit.stars[0]), count), nullptr));
  }
  Json BuyProduct(Visit& visit) {
    int point = static_cast<int>(visit.body["pickUpPointId"].Int());
    return Paid(visit, Later(TakeProduct(*visit.player, Find(visit.stars[0]), point), false));
  }
  Json TellDecision(Visit& visit) { return Paid(visit, Ask(visit.stars[0])); }

 private:
  // The answer is complete before the balance is read, so playerBalance already shows what the
  // purchase took. A decision that is asked for later carries the balance of that later moment.
  Json Paid(const Visit& visit, Json answer) const {
    return answer.Set("playerBalance", house.games.Balance(*visit.player));
  }

  // Works the starts out from the clock, so no timer has to move the raffles on. With hours = 0.5,
  // wait and pause are 30 minutes each: the draw is 30 minutes after the opening, its result
  // stands until minute 60, and then start jumps to minute 90. Rounds that nobody looked at are
  // skipped in the same loop.
  const std::vector<Item>& All() {
    // The first call fixes the opening time in house.kept; later calls read it back, so the
    // timetable doesn't shift.
    const long long now = house.Now(), opened = house.kept["marketOpened"].Int(now);
    house.kept.Set("marketOpened", opened);
    for (Item& item : items) {
      // The pause is how long a result stays in sight. The check for wait > 0 below matters for
      // what is long over: a negative wait would push start further back with each step, and the
      // loop would never end.
      const long long wait = std::llround(item.hours * hour), pause = wait < hour ? hour / 2 : day / 2;
      item.start = opened + wait;
      while (item.isRaffle && wait > 0 && item.start + pause <= now) item.start += wait + pause;
    }
    return items;
  }
  // Compares as text, so a malformed id from a path needs no parsing and simply finds nothing.
  const Item& Find(const std::string& id) {
    for (const Item& item : All())
      if (std::to_string(item.id) == id) return item;
    throw Refusal(400, "ITEM_NOT_FOUND");
  }

  // For this draw; what is long over keeps them.
  static Json& TicketsOf(Player& player, const Item& item) {
    // A record belongs to one draw, told by its start. Once All has moved a raffle on, the starts
    // differ and the record is replaced, which also drops the "won" of the round before. Looking
    // at the list is enough for that.
    Json& own = player.kept.At("tickets").At(std::to_string(item.id));
    if (!own.IsObject() || (!item.winning && own["start"].Int() != item.start))
      own = Json::Object({{"start", item.start}, {"own", Json::List()}});
    return own;
  }
  // The outer list holds one way to pay, the inner one the amounts that belong to it. 25 crystals
  // and 2 rubies become 22 and 3 of TYPE_10 and 2 of TYPE_20. An item that costs nothing gets one
  // entry of 0, so the inner list is never empty.
  static Json Price(const Item& item) {
    Json price = Json::List();
    auto add = [&](double amount, const char* type) { price.Add(Json::Object({{"amount", amount}, {"type", type}})); };
    constexpr double part = 3;  // a large price comes in two entries
    if (item.crystals > 0 || item.rubies == 0)
      add(item.crystals < 10 ? item.crystals : item.crystals - part, "TYPE_10");
    if (item.crystals >= 10) add(part, "TYPE_10");
    if (item.rubies > 0) add(item.rubies, "TYPE_20");
    return Json::List({price});
  }
  void Pay(Player& player, const Item& item, int amount) const {
    // Checked before the crystals are spent, so that whoever is short of rubies doesn't lose his
    // crystals.
    if (Has(player, "RUBY") < item.rubies * amount) throw Refusal(400, "NOT_ENOUGH_META_MONEY");
    house.Spend(player, "CRYSTAL", item.crystals * amount);
    house.Spend(player, "RUBY", item.rubies * amount);
  }

  // A draw shows its ticket after twenty seconds and is over after forty.
  bool IsDrawn(const Item& item) const { return item.winning || house.Now() > item.start + 20'000; }
  bool IsOver(const Item& item) const { return item.winning || house.Now() > item.start + 40'000; }
  // Without "won" it is 4127, which lies below 4201, the first number TakeTickets sells, and so
  // matches no ticket bought here. Unless the table names a winning ticket, each player has his
  // own number.
  static int Winning(Player& player, const Item& item) {
    return item.winning ? item.winning : int(TicketsOf(player, item)["won"].Int(4127));
  }
  static bool HasWon(Player& player, const Item& item) {
    return std::ranges::count(TicketsOf(player, item)["own"].Items(), Json(Winning(player, item))) > 0;
  }
  // Counts by productId, which TakeProduct sets and Draw doesn't, so a prize doesn't use up the
  // limit for buying.
  static int Pieces(const Player& player, const Item& item) {
    return int(std::ranges::count(player.kept["things"].Items(), Json(item.id),
                                  [](const Json& one) { return one["productId"]; }));
  }

  // The fields that the list and a raffle's own page share. TicketsOf is called for raffles only,
  // so that products leave no records among the tickets.
  Json Small(Player& player, const Item& item) const {
    Json audiences = Json::List();
    if (item.id == 22) audiences.Add("NEW");
    return Json::Object({{"id", item.id},
                         {"itemType", item.isRaffle ? "RAFFLE" : "PRODUCT"},
                         {"purchaseEndDate", std::to_string(item.start)},
                         {"startDate", std::to_string(item.start)},
                         {"vipStatuses", item.statuses},
                         {"visibility", item.visibility},
                         {"prizeShortTitle", item.russian},
                         {"prizeShortTitleEng", item.english},
                         {"prizeImage", house.Picture(item.picture)},
                         {"purchaseRates", Price(item)},
                         {"finished", item.isRaffle && IsOver(item)},
                         {"countTickets", LastTicket()},
                         {"countUserTickets", item.isRaffle ? TicketsOf(player, item)["own"].Size() : 0},
                         {"countPurchased", Pieces(player, item)},
                         {"audiences", audiences}});
  }

  // The answer grows with the time since start: at once the address of the broadcast, after 20
  // seconds the winning ticket, after 40 the winner. The client is to ask every 3 while that
  // lasts; before and after it, pollingInterval is 0.
  Json Raffle(Player& player, const Item& item) const {
    Json record = Small(player, item), own = TicketsOf(player, item)["own"];
    record.Set("userTickets", own);
    record.Set("countParticipants", 318 + static_cast<int>(own.Size() > 0));
    record.Set("prizeLongTitle", item.russian);
    record.Set("prizeLongTitleEng", item.english);
    record.Set("startRaffleDate", std::to_string(item.start));
    // Clients hear of an end ten seconds early, while TakeTickets still sells until the start
    // itself.
    record.Set("purchaseTicketEndDate", std::to_string(item.start - 10'000));
    record.Set("ticketPurchaseRates", Price(item));
    if (item.limit) record.Set("userPurchaseTicketsLimit", item.limit);
    bool isRunning = house.Now() >= item.start;
    if (isRunning)
      record.Set("broadcastUrl",
                 house.home + "/draw?raffle=" + std::to_string(item.id) + "&player=" + std::to_string(player.userId));
    if (isRunning && IsDrawn(item)) record.Set("winTicket", std::to_string(Winning(player, item)));
    if (isRunning && IsOver(item))
      record.Set("winUserId", std::to_string(HasWon(player, item) ? player.userId : 70012345));
    record.Set("pollingInterval", isRunning && !IsOver(item) ? 3 : 0);
    return record;
  }

  // One count for all raffles and players, so that no number is sold twice.
  long long LastTicket() const { return house.kept["lastTicket"].Int(4200); }

  Json Points() const {
    auto point = [&](int id, const char* russian, const char* english) {
      return Json::Object({{"id", id},
                           {"address", russian},
                           {"addressEng", english},
                           {"schedule", "Каждый день с 9:00 до 21:00"},
                           {"scheduleEng", "Every day from 9:00 to 21:00"},
                           {"map", house.Picture("market/map")},
                           {"mapDark", house.Picture("market/map_dark")},
                           {"mapBright", house.Picture("market/map")}});
    };
    // The market's own shops replace the three points below. Their ids count from 1, since own is
    // still empty for the first, and one name serves both languages.
    if (const auto& shops = house.market.shops; !shops.empty()) {
      Json own = Json::List();
      for (const std::string& shop : shops) own.Add(point(int(own.Size()) + 1, shop.c_str(), shop.c_str()));
      return own;
    }
    return Json::List({point(1, "Минск, проспект Независимости 58", "Minsk, Independence Avenue 58"),
                       point(2, "Минск, улица Притыцкого 29", "Minsk, Prytytskaha Street 29"),
                       point(3, "Брест, улица Советская 12", "Brest, Savetskaya Street 12")});
  }

  Json Product(const Player& player, const Item& item) const {
    int pieces = Pieces(player, item), ready = 0;
    for (const Json& one : player.kept["things"].Items()) ready += one["status"].Text() == "READY_FOR_PICK_UP";
    Json images = Json::List({house.Picture(item.picture), house.Picture("payments/gift")});
    bool isOnSale = house.Now() >= item.start;  // since when, it doesn't say
    return Json::Object({{"id", item.id},
                         {"purchaseStartDate", isOnSale ? Json() : Json(std::to_string(item.start))},
                         {"longTitle", item.russian + item.toldRussian},
                         {"longTitleEng", item.english + item.toldEnglish},
                         {"images", images},
                         {"purchaseRates", Price(item)},
                         {"remainAvailableQuantity", std::max(0, item.limit - pieces)},
                         {"totalQuantity", 40},
                         {"pollingInterval", 30},
                         {"pickUpPoints", item.isDigital ? Json::List() : Points()},
                         {"countPurchased", pieces},
                         {"countReadyForPickUp", ready},
                         {"availability", item.limit ? Json("AVAILABLE") : Json(1)},
                         {"type", item.isDigital ? "DIGITAL" : "PHYSICAL"}});
  }

  // All that can refuse comes before the first change. The limit counts what he already has: with
  // limit 5 and 3 tickets, 2 more pass and 3 don't. own is a copy, so the new tickets count only
  // once Set has put them back.
  Json TakeTickets(Player& player, const Item& item, int amount) {
    auto own = TicketsOf(player, item)["own"];
    if (house.Now() >= item.start) throw Refusal(400, "TICKET_SALE_ENDED");
    if (amount < 1 || (item.limit && static_cast<int>(own.Size()) + amount > item.limit))
      throw Refusal(400, "TICKET_LIMIT");
    Pay(player, item, amount);
    // Only the first purchase of a round makes the draw due; otherwise each further purchase would
    // bring one more draw.
    if (own.Size() == 0) house.At(item.start, player, "raffle is drawn", item.id);
    long long last = LastTicket();
    for (int i = 0; i < amount; ++i) own.Add(++last);
    house.kept.Set("lastTicket", last);
    TicketsOf(player, item).Set("own", own);
    return Raffle(player, item).Set("success", true);
  }

  Json TakeProduct(Player& player, const Item& item, int point) {
    // Sold out is an answer and not a Refusal, so it travels through Later like a success and
    // offers a raffle instead. It stands before Pay, so nothing is taken.
    if (item.isGone)
      return Json::Object({{"success", false},
                           {"nearestRaffle", Json::Object({{"id", 1},
                                                           {"prizeImage", house.Picture("market/phone")},
                                                           {"prizeShortTitle", "Розыгрыш смартфона"},
                                                           {"prizeShortTitleEng", "Raffle of a smartphone"}})}});
    if (Pieces(player, item) >= item.limit) throw Refusal(400, "PRODUCT_LIMIT");
    Pay(player, item, 1);
    Json thing = Thing(item.english, item.russian, house.Picture(item.picture));
    thing.Set("productId", item.id).Set("productType", item.isDigital ? "DIGITAL" : "PHYSICAL");
    if (item.isDigital) thing.Set("link", house.home + "/gift");
    // The list is held in the head of the loop, because Items of a temporary could be gone before
    // the first step.
    for (Json points = Points(); const Json& one : points.Items())
      if (one["id"].Int() == point) thing.Set("pickUpPoint", one);
    // Comes before Product, which counts the pieces afresh for the answer.
    house.Give(player, {.thing = thing});
    return Json::Object({{"success", true}, {"product", Product(player, item)}});
  }

  // It is paid at once; whoever asks hears it later. `first`: what it says until then.
  // Clients without settings don't ask.
  Json Later(Json answer, Json first) {
    if (house.market.Lacks("/api/v2/config")) return answer;
    const long long id = 7'000'000'000'000 + house.NextId();  // never again, also after the casino was closed
    // Held in memory only. Ask leaves the entry in place, so the same request can be asked about
    // again.
    pending[id] = {std::move(answer)};
    return Json::Object({{"success", std::move(first)}, {"requestId", id}});
  }
  // The first two questions raise asks to 1 and 2 and get null; the third and those after it get
  // the stored answer. Text that isn't a number is looked up as 0, which is no request's id, and
  // is refused like an unknown one.
  Json Ask(const std::string& id) {
    auto found = pending.find(engine::ParseWhole(id).value_or(0));
    if (found == pending.end()) throw Refusal(400, "REQUEST_NOT_FOUND");
    return ++found->second.asks < asksUntilDecided ? Json::Object({{"success", nullptr}}) : found->second.answer;
  }

  House& house;
  std::vector<Item> items;
  std::map<long long, Pending> pending;
};

// Player 2001 has won the weekend in the mountains, and a smartphone waits for him.
void Marketplace::Join(Player& player) const {
  player.kept.Set("tickets", Json::Object());
  if (player.userId != 2001) return;
  const long long now = house.Now();
  // TicketsOf keeps these numbers only if the table gives item 6 a winning ticket; otherwise it
  // would see a different start and empty the record.
  player.kept.At("tickets").Set(
      "6", Json::Object({{"start", now - 48 * hour}, {"own", Json::List({7, 42, 815, 1230, 3011})}}));
  player.kept.Set("things",
                  Json::List({Thing("Smartphone", "Смартфон", house.Picture("market/phone"))
                                  .Set("id", 9001)
                                  .Set("quantity", 1)
                                  .Set("purchaseDate", std::to_string(now - 9 * day))
                                  .Set("pickUpPoint", Points()[0])
                                  .Set("status", "READY_FOR_PICK_UP")
                                  .Set("storageEndDate", std::to_string(now + 5 * day))
                                  .Set("productType", "PHYSICAL"),
                              Thing("Music subscription", "Подписка на музыку", house.Picture("market/certificate"))
                                  .Set("id", 9002)
                                  .Set("quantity", 1)
                                  .Set("purchaseDate", std::to_string(now - 20 * day))
                                  .Set("status", "RECEIVED")
                                  .Set("link", house.home + "/gift")
                                  .Set("productType", "DIGITAL")}));
}

// Every second draw is his: there are few players here.
void Marketplace::Draw(Player& player, const Json& id) {
  const Item& item = Find(id.Text());
  Json& tickets = TicketsOf(player, item);
  // Without luck "won" stays unset, and Winning falls back to its fixed number.
  if (!house.dice.Chance(0.5)) return;
  // Picked from his own tickets, so HasWon is true for him until the next round.
  tickets.Set("won", house.dice.Pick(tickets["own"].Items()));
  Prize prize{item.prize, item.amount};
  if (item.prize.empty()) prize.thing = Thing(item.english, item.russian, house.Picture(item.picture));
  house.Give(player, prize);
}

// What was bought or won arrives where he fetches it, and is gone from there five days later. A link is there at once.
void Marketplace::MoveOn(Player& player, const Json& id) {
  auto& all = player.kept.At("things").Items();
  auto thing = std::ranges::find(all, id, [](const Json& one) { return one["id"]; });
  if (thing == all.end()) return;
  const bool comes = (*thing)["status"].Text() == "IN_DELIVERY" && (*thing)["productType"].Text() != "DIGITAL";
  thing->Set("status", comes ? "READY_FOR_PICK_UP" : "RECEIVED");
  if (!comes) return;
  const long long until = house.Now() + 5 * day;
  thing->Set("storageEndDate", std::to_string(until));
  // A prize, or a purchase with an id that is not among the points, has no point yet; the first
  // one serves then.
  if (!thing->Has("pickUpPoint")) thing->Set("pickUpPoint", Points()[0]);
  house.At(until, player, "thing", id);
  house.Mail(player, Json::Object({{"category", "PROMO"},
                                   {"title", "Your purchase is there"},
                                   {"description", "You can fetch it now."},
                                   {"message", "It waits for five days. Your purchases in the marketplace say where."},
                                   {"buttonText", "To the marketplace"},
                                   {"target", "MARKETPLACE"}}));
}

// The draw as a page, for whoever watches it there.
std::string Marketplace::Broadcast(const Call& call) {
  Player* player = house.accounts.WithId(int(engine::ParseWhole(QueryValue(call.query, "player")).value_or(0)));
  if (!player) throw Refusal(404, "PLAYER_UNKNOWN");
  const Item& item = Find(QueryValue(call.query, "raffle"));
  const std::string ticket = IsDrawn(item) ? std::to_string(Winning(*player, item)) : "…";
  return WritePage(item.english + " · " + item.russian, "No. " + ticket, !IsDrawn(item));
}

// The constant exists for its initializer, which registers the block when the program starts. The
// names given to Due must be those that TakeTickets and MoveOn pass to At, or draws and pick-ups
// would find no handler.
const bool open = House::Open([](House& house) {
  auto marketplace = std::make_shared<Marketplace>(house);
  house.Joined([=](Player& player) { marketplace->Join(player); });
  house.Due("raffle is drawn", [=](Player& player, const Json& id) { marketplace->Draw(player, id); });
  house.Due("thing", [=](Player& player, const Json& id) { marketplace->MoveOn(player, id); });
  house.Page("GET /draw", [=](const Call& call) { return marketplace->Broadcast(call); });
  house.Page("GET /gift", [](const Call&) { return WritePage("Marquell", "GIFT-2048-7351"); });
  house.Tile("MARKETPLACE", 6);
  // Both request routes end in TellDecision, since raffles and products share pending. The id in
  // place of the * arrives as stars[0].
  house.Answer<Marketplace>(marketplace, {{"GET /api/v2/marketplace", &Marketplace::ListAll},
                                          {"GET /api/v2/marketplace/nearestItems", &Marketplace::ListNearest},
                                          {"GET /api/v2/products/history", &Marketplace::ListBought},
                                          {"GET /api/v2/raffles/*", &Marketplace::TellRaffle},
                                          {"GET /api/v2/products/*", &Marketplace::TellProduct},
                                          {"POST /api/v2/raffles/*/tickets/purchase", &Marketplace::BuyTickets},
                                          {"POST /api/v2/products/*/purchase", &Marketplace::BuyProduct},
                                          {"GET /api/v2/raffles/*/request", &Marketplace::TellDecision},
                                          {"GET /api/v2/products/*/request", &Marketplace::TellDecision}});
});

}  // namespace
}  // namespace standin
