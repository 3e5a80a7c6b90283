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

Json& Balance(Player& player, const std::string& type) {
  Json& boxes = player.kept.At("boxes");
  if (!boxes.Find(type)) boxes.Set(type, Json::Object({{"own", 0}, {"given", 0}}));
  return boxes.At(type);
}

bool Spend(Player& player, const std::string& type) {
  Json& own = Balance(player, type);
  if (own["own"].Int() > 0) {
    own.Set("own", own["own"].Int() - 1);
    return true;
  }
  Json& campaigns = player.kept.At("campaignPrizes").At(type);
  if (campaigns["seen"].Int() < 1) return false;
  campaigns.Set("seen", campaigns["seen"].Int() - 1);
  return true;
}

class Boxes {
 public:
  Boxes(House& house, std::string path, std::string type)
      : house(house), route("/api/v2/" + path), type(std::move(type)) {}
  void Open(const std::shared_ptr<Boxes>& self) {
    house.Answer<Boxes>(self, {{"POST " + route + "/confirmBonusBalance", &Boxes::Confirm},
                               {"POST " + route + "/checkUnfinishedPlay", &Boxes::Check},
                               {"POST " + route + "/play", &Boxes::Play},
                               {"GET " + route + "/recover", &Boxes::Recover},
                               {"POST " + route + "/finish", &Boxes::Finish}});
  }

 private:
  Json& Opened(Player& player) const { return player.kept.At("openBoxes").At(type); }
  const Json& OpenedNow(Player& player) const {
    if (!Opened(player).IsArray()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
    return Opened(player);
  }

  Json Confirm(Visit& visit) {
    Json& own = Balance(*visit.player, type);
    own.Set("own", own["own"].Int() + own["given"].Int()).Set("given", 0);
    return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
  }
  Json Check(Visit& visit) { return Json::Object({{"unfinished", Opened(*visit.player).IsArray()}}); }
  Json Play(Visit& visit) {
    Player& player = *visit.player;
    if (Opened(player).IsArray()) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
    if (!Spend(player, type)) throw Refusal(400, "BONUS_NOT_ENOUGH");
    Json list = Json::List();
    for (long long count = player.kept["boxPrizes"].Int(type == "MYSTERY_BOX" ? 3 : 5), i = 0; i < count; ++i)
      list.Add(Write(i, prizes[i % std::ssize(prizes)]));
    Opened(player) = list;
    return Json::Object({{"input", ""}, {"output", list}, {"playerBalance", house.games.Balance(player)}});
  }
  Json Write(long long id, const Prize& one) const {
    const bool isMoney = one.currency == std::string_view("MONEY");
    const Cents amount = house.market.Sum(llround(one.amount * 100));
    const Json sum = house.market.Write(amount);
    return Json::Object({{"id", id},
                         {"amount", isMoney ? MoneyNumber(amount) : Json(one.amount)},
                         {"prize_type", Json::Object({{"id", id},
                                                      {"name_id", one.currency},
                                                      {"title", isMoney ? sum : Json(one.russian)},
                                                      {"title_eng", isMoney ? sum : Json(one.english)},
                                                      {"material", !*one.currency},
                                                      {"image_url", house.Picture(one.picture)}})}});
  }
  Json Recover(Visit& visit) { return Json::Object({{"output", OpenedNow(*visit.player)}}); }
  Json Finish(Visit& visit) {
    Player& player = *visit.player;
    for (const Json opened = OpenedNow(player); const Json& one : opened.Items()) {
      std::string currency = one["prize_type"]["name_id"].Text();
      if (currency == "MONEY") player.balance += ReadCents(one["amount"]);
      else if (!currency.empty()) AddMetaMoney(player, currency, one["amount"].Double());
    }
    Opened(player) = Json();
    return Json::Object({{"playerBalance", house.games.Balance(player)}});
  }

  House& house;
  std::string route, type;
};

const bool open = House::Open([](House& house) {
  house.AddToBalance([](const Player& player, Json& balance) {
    if (player.demo) return;
    for (const auto& [type, own] : player.kept["boxes"].Entries())
      AddBonusBalance(balance, type, own["own"].Int(), own["given"].Int());
  });
  house.Tile("SURPRISE_NOTIFY", 9);
  for (auto [path, type] : {std::pair("mysteryBox", "MYSTERY_BOX"), {"superMysteryBox", "SUPER_MYSTERY_BOX"}}) {
    auto boxes = std::make_shared<Boxes>(house, path, type);
    boxes->Open(boxes);
  }
});

}  // namespace
}  // namespace standin
