#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// Raffles and things for crystals and rubies. A raffle is drawn two minutes after the casino opened, others long before
// or after. Purchases are decided at the third question; one thing is sold out for whoever tries to buy it.
namespace standin {
namespace {

constexpr long long hour = 3'600'000, day = 24 * hour;
constexpr int asksUntilDecided = 3;

// As answers/tables/marketplace.json has them.
struct Item {
  int id = field("id");
  bool isRaffle = field("isRaffle");
  std::string english = field("english"), russian = field("russian"), picture = field("picture");
  std::string toldEnglish = field("toldEnglish"), toldRussian = field("toldRussian");  // on its page, besides its name
  double crystals = field("crystals"), rubies = field("rubies");
  double hours = field("hours");  // until the draw or the sale; below 0 it was before the casino opened
  int limit = field("limit");     // tickets a player may have, or pieces
  std::string visibility = field("visibility", "ALL");
  std::vector<std::string> statuses = field("statuses");
  bool isDigital = field("isDigital"), isGone = field("isGone");  // gone: somebody has bought the last one
  int winning = field("winning");                                 // the ticket that was drawn before
  long long start = 0;
};

struct Owned {
  std::vector<int> tickets;
  Json bought = Json::List();  // records of the history
  std::map<int, int> pieces;   // by product
};

struct Pending {
  Json answer;
  int asks = 0;
};

class Marketplace {
 public:
  explicit Marketplace(House& house) : house(house) {
    Json table = ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/marketplace.json");
    items = engine::ReadValue<std::vector<Item>>(table["items"]);
    for (int i = 0; i < 30; ++i) {  // long over
      Item& old = items.emplace_back(engine::ReadRecord<Item>(table["over"][i % int(table["over"].Size())]));
      old.id = 100 + i;
      old.hours = -24 * (4 + i);
      old.winning = 300 + i;
    }
    for (Item& item : items) item.start = opened + std::llround(item.hours * hour);
  }

  Json ListAll(Visit& visit) {
    Json list = Json::List();
    for (const Item& item : items) list.Add(Small(*visit.player, item));
    return Json::Object({{"items", list}});
  }
  Json ListNearest(Visit&) {
    Json list = Json::List();
    for (const char* id : {"1", "21", "3"}) {
      const Item& item = Find(id);
      list.Add(Json::Object({{"image", house.Picture(item.picture)},
                             {"startDate", std::to_string(item.start)},
                             {"itemType", item.isRaffle ? "RAFFLE" : "PRODUCT"}}));
    }
    return Json::Object({{"items", list}, {"scrollInterval", 5}, {"scrollDuration", 0.6}});
  }
  Json ListBought(Visit& visit) { return Json::Object({{"items", HistoryOf(*visit.player)}}); }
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
  Json Paid(const Visit& visit, Json answer) const {
    return answer.Set("playerBalance", house.games.Balance(*visit.player));
  }

  const Item& Find(const std::string& id) const {
    auto found = std::ranges::find(items, engine::ParseWhole(id).value_or(-1), [](const Item& one) { return one.id; });
    if (found == items.end()) throw Refusal(400, "ITEM_NOT_FOUND");
    return *found;
  }

  // A player of whom it knows nothing has won the weekend already.
  std::vector<int>& TicketsOf(const Player& player, const Item& item) {
    auto [place, isNew] = tickets.try_emplace({player.userId, item.id});
    if (isNew && item.id == 6) place->second.tickets = {7, 42, 815, 1230, 3011};
    return place->second.tickets;
  }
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
  static void Pay(Player& player, const Item& item, int amount) {
    if (MetaMoney(player, "TYPE_10") < item.crystals * amount || MetaMoney(player, "TYPE_20") < item.rubies * amount)
      throw Refusal(400, "NOT_ENOUGH_META_MONEY");
    AddMetaMoney(player, "TYPE_10", -item.crystals * amount);
    AddMetaMoney(player, "TYPE_20", -item.rubies * amount);
  }

  // A draw shows its ticket after twenty seconds and is over after forty.
  bool IsDrawn(const Item& item) const { return item.winning || Now() > item.start + 20'000; }
  bool IsOver(const Item& item) const { return item.winning || Now() > item.start + 40'000; }
  int Winning(const Player& player, const Item& item) {
    if (item.winning) return item.winning;
    const auto& own = TicketsOf(player, item);
    return own.empty() ? 4127 : own.front();
  }

  Json Small(const Player& player, const Item& item) {
    auto pieces = owned[player.userId].pieces[item.id];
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
                         {"countTickets", lastTicket},
                         {"countUserTickets", static_cast<int>(item.isRaffle ? TicketsOf(player, item).size() : 0)},
                         {"countPurchased", pieces},
                         {"audiences", audiences}});
  }

  Json Raffle(const Player& player, const Item& item) {
    Json record = Small(player, item), own = Json::List();
    for (int ticket : TicketsOf(player, item)) own.Add(ticket);
    record.Set("userTickets", own);
    record.Set("countParticipants", 318 + static_cast<int>(own.Size() > 0));
    record.Set("prizeLongTitle", item.russian);
    record.Set("prizeLongTitleEng", item.english);
    record.Set("startRaffleDate", std::to_string(item.start));
    record.Set("purchaseTicketEndDate", std::to_string(item.start - 10'000));
    record.Set("ticketPurchaseRates", Price(item));
    if (item.limit) record.Set("userPurchaseTicketsLimit", item.limit);
    bool isRunning = Now() >= item.start;
    if (isRunning) record.Set("broadcastUrl", house.home + "/pay");
    if (isRunning && IsDrawn(item)) record.Set("winTicket", std::to_string(Winning(player, item)));
    if (isRunning && IsOver(item)) {
      bool isHis = std::ranges::count(TicketsOf(player, item), Winning(player, item)) > 0;
      record.Set("winUserId", std::to_string(isHis ? player.userId : 70012345));
    }
    record.Set("pollingInterval", isRunning && !IsOver(item) ? 3 : 0);
    return record;
  }

  Json Points() const {
    auto point = [&](int id, const char* russian, const char* english) {
      return Json::Object({{"id", id},
                           {"address", russian},
                           {"addressEng", english},
                           {"schedule", "Каждый день с 9:00 до 21:00"},
                           {"scheduleEng", "Every day from 9:00 to 21:00"},
                           {"map", house.Picture("market/map")},
                           {"mapDark", house.Picture("market/map_dark")},
                           {"mapBright", house.Picture("market/map")},
                           {"mapYandex", "point" + std::to_string(id)},
                           {"mapGoogle", "point" + std::to_string(id)}});
    };
    if (const auto& shops = house.market.shops; !shops.empty()) {
      Json own = Json::List();
      for (const std::string& shop : shops) own.Add(point(int(own.Size()) + 1, shop.c_str(), shop.c_str()));
      return own;
    }
    return Json::List({point(1, "Минск, проспект Независимости 58", "Minsk, Independence Avenue 58"),
                       point(2, "Минск, улица Притыцкого 29", "Minsk, Prytytskaha Street 29"),
                       point(3, "Брест, улица Советская 12", "Brest, Savetskaya Street 12")});
  }

  Json Product(const Player& player, const Item& item) {
    int pieces = owned[player.userId].pieces[item.id], ready = 0;
    for (const Json& one : owned[player.userId].bought.Items()) ready += one["status"].Text() == "READY_FOR_PICK_UP";
    Json images = Json::List({house.Picture(item.picture), house.Picture("payments/gift")});
    bool isOnSale = Now() >= item.start;  // since when, it doesn't say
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

  Json HistoryOf(const Player& player) {
    Json history = owned[player.userId].bought;
    history.Add(Json::Object({{"id", 9001},
                              {"productName", "Смартфон"},
                              {"productNameEng", "Smartphone"},
                              {"productImage", house.Picture("market/phone")},
                              {"quantity", 1},
                              {"purchaseDate", std::to_string(opened - 9 * day)},
                              {"pickUpPoint", Points()[0]},
                              {"status", "READY_FOR_PICK_UP"},
                              {"storageEndDate", std::to_string(opened + 5 * day)},
                              {"productType", "PHYSICAL"}}));
    history.Add(Json::Object({{"id", 9002},
                              {"productName", "Подписка на музыку"},
                              {"productNameEng", "Music subscription"},
                              {"productImage", house.Picture("market/certificate")},
                              {"quantity", 1},
                              {"purchaseDate", std::to_string(opened - 20 * day)},
                              {"status", "RECEIVED"},
                              {"link", "https://example.org/music"},
                              {"productType", "DIGITAL"}}));
    return history;
  }

  Json TakeTickets(Player& player, const Item& item, int amount) {
    auto& own = TicketsOf(player, item);
    if (Now() >= item.start) throw Refusal(400, "TICKET_SALE_ENDED");
    if (amount < 1 || (item.limit && static_cast<int>(own.size()) + amount > item.limit))
      throw Refusal(400, "TICKET_LIMIT");
    Pay(player, item, amount);
    for (int i = 0; i < amount; ++i) own.push_back(++lastTicket);
    Json answer = Raffle(player, item);
    answer.Set("success", true);
    return answer;
  }

  Json TakeProduct(Player& player, const Item& item, int point) {
    if (item.isGone)
      return Json::Object({{"success", false},
                           {"nearestRaffle", Json::Object({{"id", 1},
                                                           {"prizeImage", house.Picture("market/phone")},
                                                           {"prizeShortTitle", "Розыгрыш смартфона"},
                                                           {"prizeShortTitleEng", "Raffle of a smartphone"}})}});
    Owned& own = owned[player.userId];
    if (own.pieces[item.id] >= item.limit) throw Refusal(400, "PRODUCT_LIMIT");
    Pay(player, item, 1);
    ++own.pieces[item.id];
    Json record = Json::Object({{"id", static_cast<int>(own.bought.Size()) + 1},
                                {"productName", item.russian},
                                {"productNameEng", item.english},
                                {"productImage", house.Picture(item.picture)},
                                {"quantity", 1},
                                {"purchaseDate", std::to_string(Now())},
                                {"status", item.isDigital ? "READY_FOR_PICK_UP" : "IN_DELIVERY"},
                                {"productType", item.isDigital ? "DIGITAL" : "PHYSICAL"},
                                {"link", item.isDigital ? "https://example.org/gift" : ""}});
    for (Json points = Points(); const Json& one : points.Items())
      if (one["id"].Int() == point) record.Set("pickUpPoint", one);
    own.bought.Add(record);
    return Json::Object({{"success", true}, {"product", Product(player, item)}});
  }

  // It is paid at once; whoever asks hears it later. `first`: what it says until then.
  Json Later(Json answer, Json first) {
    unsigned long long id = 7'000'000'000'000 + pending.size();
    pending[id] = {std::move(answer)};
    return Json::Object({{"success", std::move(first)}, {"requestId", static_cast<long long>(id)}});
  }
  Json Ask(const std::string& id) {
    auto found = pending.find(static_cast<unsigned long long>(engine::ParseWhole(id).value_or(0)));
    if (found == pending.end()) throw Refusal(400, "REQUEST_NOT_FOUND");
    return ++found->second.asks < asksUntilDecided ? Json::Object({{"success", nullptr}}) : found->second.answer;
  }

  House& house;
  long long opened = Now();
  std::vector<Item> items;
  std::map<std::pair<int, int>, Owned> tickets;  // by player and raffle
  std::map<int, Owned> owned;                    // by player
  std::map<unsigned long long, Pending> pending;
  int lastTicket = 4200;
};

const bool marketplace = House::Open([](House& house) {
  house.Tile("MARKETPLACE", 6);
  house.Answer<Marketplace>(std::make_shared<Marketplace>(house),
                            {{"GET /api/v2/marketplace", &Marketplace::ListAll},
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
