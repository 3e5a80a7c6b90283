#include "standin/House.h"
#include "standin/MetaMoney.h"

// Boxes with surprises. What a player has of them stands in what is kept for him: "boxes": {"MYSTERY_BOX": {"own": 3,
// "given": 0}}; those that campaigns and codes brought are opened after them. "boxPrizes": 7 says how many prizes the
// next ones hold.
namespace standin {
namespace {

struct Prize {
  const char *english, *russian, *picture, *currency;  // without a currency: a thing
  double amount;
};
constexpr Prize prizes[] = {{"15 crystals", "15 кристаллов", "prizes/crystal", "TYPE_10", 15},
                            {"2 rubies", "2 рубина", "prizes/ruby", "TYPE_20", 2},
                            {"10 sparks", "10 искр", "prizes/spark", "TYPE_30", 10},
                            {"", "", "prizes/money", "MONEY", 5},
                            {"Headphones", "Наушники", "market/headphones", "", 0}};

Json& Purse(Player& player, const std::string& type) {
  Json& boxes = player.kept.At("boxes");
  if (!boxes.Find(type)) boxes.Set(type, Json::Object({{"own", 0}, {"given", 0}}));
  return boxes.At(type);
}

bool Spend(Player& player, const std::string& type) {
  Json& own = Purse(player, type);
  if (own["own"].Int() > 0) return own.Set("own", own["own"].Int() - 1), true;
  Json& campaigns = player.kept.At("campaignPrizes").At(type);
  if (campaigns["seen"].Int() < 1) return false;
  return campaigns.Set("seen", campaigns["seen"].Int() - 1), true;
}

const bool open = House::Open([](House& house) {
  house.Purse([](const Player& player, Json& balance) {
    if (player.demo) return;
    for (const auto& [type, own] : player.kept["boxes"].Entries())
      AddBonusBalance(balance, type, own["own"].Int(), own["given"].Int());
  });
  house.Tile("SURPRISE_NOTIFY", 9);
  for (auto [path, type] :
       {std::pair<std::string, std::string>("mysteryBox", "MYSTERY_BOX"), {"superMysteryBox", "SUPER_MYSTERY_BOX"}}) {
    std::string route = "/api/v2/" + path;
    auto opened = [type](Player& player) -> Json& { return player.kept.At("openBoxes").At(type); };
    house.Answer("POST " + route + "/confirmBonusBalance", [=, &house](Visit& visit) {
      Json& own = Purse(*visit.player, type);
      own.Set("own", own["own"].Int() + own["given"].Int()).Set("given", 0);
      return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
    });
    house.Answer("POST " + route + "/checkUnfinishedPlay",
                 [=](Visit& visit) { return Json::Object({{"unfinished", opened(*visit.player).IsArray()}}); });
    house.Answer("POST " + route + "/play", [=, &house](Visit& visit) {
      Player& player = *visit.player;
      if (opened(player).IsArray()) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
      if (!Spend(player, type)) throw Refusal(400, "BONUS_NOT_ENOUGH");
      Json list = Json::List();
      long long count = player.kept["boxPrizes"].Int(type == "MYSTERY_BOX" ? 3 : 5);
      for (long long i = 0; i < count; ++i) {
        const Prize& one = prizes[i % std::ssize(prizes)];
        const bool isMoney = one.currency == std::string_view("MONEY");
        const Cents amount = house.market.Sum(llround(one.amount * 100));
        const std::string sum = house.market.Write(amount);
        list.Add(
            Json::Object({{"id", i},
                          {"amount", isMoney ? MoneyNumber(amount) : Json(one.amount)},
                          {"prize_type", Json::Object({{"id", i},
                                                       {"name_id", one.currency},
                                                       {"title", isMoney ? Json(sum) : Json(one.russian)},
                                                       {"title_eng", isMoney ? Json(sum) : Json(one.english)},
                                                       {"material", !*one.currency},
                                                       {"image_url", "http://" + visit.call.Header("Host") +
                                                                         "/pictures/" + one.picture + ".png"}})}}));
      }
      opened(player) = list;
      return Json::Object({{"input", ""}, {"output", list}, {"playerBalance", house.games.Balance(player)}});
    });
    house.Answer("GET " + route + "/recover", [=](Visit& visit) {
      if (!opened(*visit.player).IsArray()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
      return Json::Object({{"output", opened(*visit.player)}});
    });
    house.Answer("POST " + route + "/finish", [=, &house](Visit& visit) {
      Player& player = *visit.player;
      if (!opened(player).IsArray()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
      for (const Json& one : opened(player).Items()) {
        std::string currency = one["prize_type"]["name_id"].Text();
        if (currency == "MONEY") player.balance += ReadCents(one["amount"]);
        else if (!currency.empty()) AddMetaMoney(player, currency, one["amount"].Double());
      }
      opened(player) = Json();
      return Json::Object({{"playerBalance", house.games.Balance(player)}});
    });
  }
});

}  // namespace
}  // namespace standin
