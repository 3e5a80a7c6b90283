#include "engine/base/Text.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// Raffles and things for crystals and rubies. A raffle is drawn two minutes after the casino opened, others long before
// or after. Purchases are decided at the third question; one thing is sold out for whoever tries to buy it.
namespace standin {
namespace {

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;
constexpr int asksUntilDecided = 3;

struct Item {
  int id;
  bool isRaffle;
  const char *english, *russian, *picture;
  double crystals, rubies;
  long long start;  // of the draw or the sale
  int limit = 0;    // tickets a player may have, or pieces
  const char* visibility = "ALL";
  Json statuses = Json::List();
  bool isDigital = false, isGone = false;  // gone: somebody has bought the last one
  int winning = 0;                         // the ticket that was drawn before
};

// What the page of a thing tells besides its name.
struct Told {
  int id;
  const char *english, *russian;
};
constexpr Told told[] = {{21, "plays for twelve hours, in the rain too", "играет двенадцать часов и не боится дождя"},
                         {22, "for any shop of the town", "для любого магазина города"},
                         {24, "without wires, with a case", "без проводов, в футляре"}};

struct Owned {
  std::vector<int> tickets;
  Json bought = Json::List();  // records of the history
  std::map<int, int> pieces;   // by product
};

struct Pending {
  Json answer;
  int asks = 0;
};

struct Market {
  long long opened = Now();
  std::string home;
  std::vector<std::string> shops;  // where things are fetched, if the casino says it
  std::vector<Item> items;
  std::map<std::pair<int, int>, Owned> tickets;  // by player and raffle
  std::map<int, Owned> owned;                    // by player
  std::map<unsigned long long, Pending> pending;
  int lastTicket = 4200;

  Market(std::string address, std::vector<std::string> shops) : home(std::move(address)), shops(std::move(shops)) {
    items = {{1, true, "Smartphone", "Смартфон", "market/phone", 10, 0, opened + 3 * hour, 25},
             {2, true, "Headphones: drawn in two minutes", "Наушники: розыгрыш через две минуты", "market/headphones",
              5, 2, opened + 2 * minute},
             {21, false, "Wireless speaker", "Беспроводная колонка", "market/speaker", 90, 0, opened - day, 3},
             {3, true, "Electric scooter for gold players", "Электросамокат для золотых игроков", "market/scooter", 0,
              3, opened + 6 * day, 0, "LOCK", Json::List({"GOLD", "DIAMOND"})},
             {4, true, "Smart watch for diamond players", "Умные часы для бриллиантовых игроков", "market/watch", 20, 0,
              opened + 2 * day, 0, "LOCK", Json::List({"DIAMOND"})},
             {22, false, "Gift certificate", "Подарочный сертификат", "market/certificate", 60, 0, opened - day, 5,
              "ALL", Json::List(), true},
             {5, true, "A ticket for free: mystery boxes", "Бесплатный билет: коробки с сюрпризом",
              "prizes/super_mystery_box", 0, 0, opened + 20 * day, 1},
             {23, false, "Game console: the sale begins in an hour", "Игровая приставка: продажа начнётся через час",
              "market/gamepad", 150, 5, opened + hour, 1},
             {24, false, "The last headphones", "Последние наушники", "market/headphones", 40, 0, opened - day, 1,
              "ALL", Json::List(), false, true},
             {25, false, "Alarm clock", "Будильник", "market/watch", 15, 0, opened - day, 0},
             {8, true, "A surprise for invited players", "Сюрприз по приглашению", "prizes/super_mystery_box", 5, 0,
              opened + 3 * day, 0, "SECRET"},
             {6, true, "Weekend in the mountains", "Выходные в горах", "prizes/crystal", 5, 0, opened - 2 * day, 0,
              "ALL", Json::List(), false, false, 42},
             {7, true, "Chest full of rubies", "Сундук рубинов", "prizes/ruby", 5, 0, opened - 3 * day, 0, "ALL",
              Json::List(), false, false, 1777}};
    for (int i = 0; i < 30; ++i)
      items.push_back({100 + i, true, i % 2 ? "Smart watch" : "Speaker", i % 2 ? "Умные часы" : "Колонка",
                       i % 2 ? "market/watch" : "market/speaker", 5, 0, opened - (4 + i) * day, 0, "ALL", Json::List(),
                       false, false, 300 + i});
  }

  const Item& Find(const std::string& id) const {
    auto found = std::ranges::find(items, engine::ParseWhole(id).value_or(-1), [](const Item& one) { return one.id; });
    if (found == items.end()) throw Refusal(400, "ITEM_NOT_FOUND");
    return *found;
  }
  std::string Address(const char* picture) const { return home + "/pictures/" + picture + ".png"; }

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
                         {"prizeImage", Address(item.picture)},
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
    record.Set("userTickets", own), record.Set("countParticipants", 318 + static_cast<int>(own.Size() > 0));
    record.Set("prizeLongTitle", item.russian), record.Set("prizeLongTitleEng", item.english);
    record.Set("startRaffleDate", std::to_string(item.start)),
        record.Set("purchaseTicketEndDate", std::to_string(item.start - 10'000));
    record.Set("ticketPurchaseRates", Price(item));
    if (item.limit) record.Set("userPurchaseTicketsLimit", item.limit);
    bool isRunning = Now() >= item.start;
    if (isRunning) record.Set("broadcastUrl", home + "/pay");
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
                           {"map", Address("market/map")},
                           {"mapDark", Address("market/map_dark")},
                           {"mapBright", Address("market/map")},
                           {"mapYandex", "point" + std::to_string(id)},
                           {"mapGoogle", "point" + std::to_string(id)}});
    };
    if (!shops.empty()) {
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
    Json images = Json::List({Address(item.picture), Address("payments/gift")});
    std::string russian = item.russian, english = item.english;
    if (auto more = std::ranges::find(told, item.id, &Told::id); more != std::end(told))
      russian += std::string(": ") + more->russian, english += std::string(": ") + more->english;
    bool isOnSale = Now() >= item.start;  // since when, it doesn't say
    return Json::Object({{"id", item.id},
                         {"purchaseStartDate", isOnSale ? Json() : Json(std::to_string(item.start))},
                         {"longTitle", russian},
                         {"longTitleEng", english},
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
                              {"productImage", Address("market/phone")},
                              {"quantity", 1},
                              {"purchaseDate", std::to_string(opened - 9 * day)},
                              {"pickUpPoint", Points()[0]},
                              {"status", "READY_FOR_PICK_UP"},
                              {"storageEndDate", std::to_string(opened + 5 * day)},
                              {"productType", "PHYSICAL"}}));
    history.Add(Json::Object({{"id", 9002},
                              {"productName", "Подписка на музыку"},
                              {"productNameEng", "Music subscription"},
                              {"productImage", Address("market/certificate")},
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
                                                           {"prizeImage", Address("market/phone")},
                                                           {"prizeShortTitle", "Розыгрыш смартфона"},
                                                           {"prizeShortTitleEng", "Raffle of a smartphone"}})}});
    Owned& own = owned[player.userId];
    if (own.pieces[item.id] >= item.limit) throw Refusal(400, "PRODUCT_LIMIT");
    Pay(player, item, 1);
    ++own.pieces[item.id];
    Json record = Json::Object({{"id", static_cast<int>(own.bought.Size()) + 1},
                                {"productName", item.russian},
                                {"productNameEng", item.english},
                                {"productImage", Address(item.picture)},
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
};

const bool marketplace = House::Open([](House& house) {
  auto open = std::make_shared<std::unique_ptr<Market>>();
  auto market = [open, &house](Visit& visit) -> Market& {
    if (!*open) *open = std::make_unique<Market>("http://" + visit.call.Header("Host"), house.market.shops);
    return **open;
  };
  auto paid = [&house](Visit& visit, Json answer) {
    answer.Set("playerBalance", house.games.Balance(*visit.player));
    return answer;
  };
  house.Tile("MARKETPLACE", 6);
  house.Answer("GET /api/v2/marketplace", [=](Visit& visit) {
    Json items = Json::List();
    for (const Item& item : market(visit).items) items.Add(market(visit).Small(*visit.player, item));
    return Json::Object({{"items", items}});
  });
  house.Answer("GET /api/v2/marketplace/nearestItems", [=](Visit& visit) {
    Json items = Json::List();
    for (const char* id : {"1", "21", "3"}) {
      const Item& item = market(visit).Find(id);
      items.Add(Json::Object({{"image", market(visit).Address(item.picture)},
                              {"startDate", std::to_string(item.start)},
                              {"itemType", item.isRaffle ? "RAFFLE" : "PRODUCT"}}));
    }
    return Json::Object({{"items", items}, {"scrollInterval", 5}, {"scrollDuration", 0.6}});
  });
  house.Answer("GET /api/v2/products/history",
               [=](Visit& visit) { return Json::Object({{"items", market(visit).HistoryOf(*visit.player)}}); });
  house.Answer("GET /api/v2/raffles/*",
               [=](Visit& visit) { return market(visit).Raffle(*visit.player, market(visit).Find(visit.stars[0])); });
  house.Answer("GET /api/v2/products/*",
               [=](Visit& visit) { return market(visit).Product(*visit.player, market(visit).Find(visit.stars[0])); });
  house.Answer("POST /api/v2/raffles/*/tickets/purchase", [=](Visit& visit) {
    Json answer = market(visit).TakeTickets(*visit.player, market(visit).Find(visit.stars[0]),
                                            static_cast<int>(visit.body["countTickets"].Int()));
    return paid(visit, market(visit).Later(answer, nullptr));
  });
  house.Answer("POST /api/v2/products/*/purchase", [=](Visit& visit) {
    const Item& item = market(visit).Find(visit.stars[0]);
    Json answer = market(visit).TakeProduct(*visit.player, item, static_cast<int>(visit.body["pickUpPointId"].Int()));
    return paid(visit, market(visit).Later(answer, false));
  });
  for (const char* kind : {"raffles", "products"})
    house.Answer(std::string("GET /api/v2/") + kind + "/*/request",
                 [=](Visit& visit) { return paid(visit, market(visit).Ask(visit.stars[0])); });
});

}  // namespace
}  // namespace standin
