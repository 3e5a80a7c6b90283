/*
 * Sells no boxes but opens those the player owns, in two steps, so that a broken visit loses
 * nothing already drawn. Play takes a box from him, draws its contents and keeps them as an open
 * box; Recover shows the same list again, and Finish gives the prizes and closes it. One Boxes
 * object serves each kind of box, and an open box of one kind does not block the other.
 */
#include "standin/Dealer.h"
#include "standin/House.h"

// Boxes with surprises from the player's purse: three in a small one, five in a large one.
namespace standin {
namespace {

struct Surprise {
  const char *english, *russian, *picture, *kind;  // without a kind: a thing that he fetches
  double amount;
  // Weights, not percentages: the small column adds up to 100, the large one to 105. A 0 keeps a
  // surprise out of that box.
  int small, large;  // how often it lies in each box
};
const std::vector<Surprise> surprises = {
    {"15 crystals", "15 кристаллов", "prizes/crystal", "CRYSTAL", 15, 30, 15},
    {"40 crystals", "40 кристаллов", "prizes/crystal", "CRYSTAL", 40, 8, 20},
    {"2 rubies", "2 рубина", "prizes/ruby", "RUBY", 2, 15, 20},
    {"10 sparks", "10 искр", "prizes/spark", "SPARKS", 10, 30, 15},
    {"A wheel spin", "Вращение колеса", "prizes/wheel_of_fortune", "WHEEL_OF_FORTUNE", 1, 15, 15},
    {"A super wheel spin", "Вращение суперколеса", "prizes/super_wheel", "SUPER_WHEEL", 1, 0, 8},
    {"", "", "prizes/money", "MONEY", 5, 2, 10},
    {"Headphones", "Наушники", "market/headphones", "", 1, 0, 2}};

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
  // Refuses when no box is open, so Recover and Finish can count on a list.
  const Json& OpenedNow(Player& player) const {
    if (!Opened(player).IsArray()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
    return Opened(player);
  }

  Json Confirm(Visit& visit) {
    Accept(*visit.player, type);
    return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
  }
  Json Check(Visit& visit) { return Json::Object({{"unfinished", Opened(*visit.player).IsArray()}}); }
  Json Play(Visit& visit) {
    Player& player = *visit.player;
    // Checked before Spend: a second request while a box is open costs nothing and can't replace
    // what was drawn.
    if (Opened(player).IsArray()) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
    house.Spend(player, type);
    const bool isSmall = type == "MYSTERY_BOX";
    Json chances = Json::List();
    for (const Surprise& one : surprises) {
      const bool isHere = one.kind != std::string_view("SPARKS") || house.market.HasSparks();
      // A surprise that isn't offered gets weight 0 instead of being left out, because the drawn
      // place is used as an index into surprises.
      chances.Add(!isHere ? 0 : isSmall ? one.small : one.large);
    }
    Json list = Json::List();
    // Each draw uses the same weights, so a box may hold the same surprise twice.
    for (int i = 0; i < (isSmall ? 3 : 5); ++i) list.Add(Write(i, surprises[DrawPlace(house.dice, chances)]));
    Opened(player) = list;
    return Json::Object({{"input", ""}, {"output", list}, {"playerBalance", house.games.Balance(player)}});
  }
  Json Write(int id, const Surprise& one) const {
    const bool isMoney = one.kind == std::string_view("MONEY");
    // The table holds whole units, so 5 becomes 500 before the market converts it. Only money uses
    // the result; other kinds keep their plain amount.
    const Cents amount = house.market.Sum(llround(one.amount * 100));
    const Json sum = house.market.Write(amount);
    return Json::Object({{"id", id},
                         {"amount", isMoney ? MoneyNumber(amount) : Json(one.amount)},
                         {"prize_type", Json::Object({{"id", id},
                                                      {"name_id", one.kind},
                                                      {"title", isMoney ? sum : Json(one.russian)},
                                                      {"title_eng", isMoney ? sum : Json(one.english)},
                                                      {"material", !*one.kind},
                                                      {"image_url", house.Picture(one.picture)}})}});
  }
  Json Recover(Visit& visit) { return Json::Object({{"output", OpenedNow(*visit.player)}}); }
  Json Finish(Visit& visit) {
    Player& player = *visit.player;
    // Works on a copy, so changes to the player's kept data while prizes are given can't disturb
    // the loop. The amounts were converted when drawn and are given as they stand.
    for (const Json opened = OpenedNow(player); const Json& one : opened.Items()) {
      const Json& what = one["prize_type"];
      Prize prize{what["name_id"].Text(), one["amount"].Double(), "own"};
      if (what["material"].Bool()) prize.thing = Thing(what["title_eng"], what["title"], what["image_url"]);
      house.Give(player, prize);
    }
    // No longer a list, which is what marks a box as open: Play works again, and another Finish is
    // refused.
    Opened(player) = Json();
    return Json::Object({{"playerBalance", house.games.Balance(player)}});
  }

  House& house;
  // The type is at once the name under which the box is spent, the key in "openBoxes" and what
  // tells small from large.
  std::string route, type;
};

const bool open = House::Open([](House& house) {
  house.Tile("SURPRISE_NOTIFY", 9);
  for (auto [path, type] : {std::pair("mysteryBox", "MYSTERY_BOX"), {"superMysteryBox", "SUPER_MYSTERY_BOX"}}) {
    auto boxes = std::make_shared<Boxes>(house, path, type);
    boxes->Open(boxes);
  }
});

}  // namespace
}  // namespace standin
