#include "engine/base/Text.h"
#include "standin/House.h"

// Friends whom a player brought along: each signs up with his code, gets a present, and brings him wheels as his
// deposits reach the levels that the profile names. The kept "friends" of a player are the newest first: {"userId":
// 2003, "since": ..., "paid": 50, "bonuses": 3}; a friend knows by "invitedBy" who it was.
namespace standin {
namespace {

std::string CodeOf(const Player& player) { return "MARQ-" + std::to_string(7351 + player.userId - 2001); }

class Friends {
 public:
  explicit Friends(House& house) : house(house) {}

  House::Use UseOf(const std::string& code);
  void OnDeposit(Player& player, Cents amount);

  Json Tell(Visit& visit);
  Json MakeCode(Visit& visit);
  Json List(Visit& visit);

 private:
  static long long Bonuses(const Player& player) {
    long long sum = 0;
    for (const Json& one : player.kept["friends"].Items()) sum += one["bonuses"].Int();
    return sum;
  }
  House& house;
};

House::Use Friends::UseOf(const std::string& code) {
  Player* host = nullptr;
  house.accounts.ForEach([&](Player& player) {
    if (!player.demo && code == CodeOf(player)) host = &player;
  });
  if (!host) return {};
  return [this, host](Player& newcomer) {
    newcomer.kept.Set("invitedBy", host->userId);
    house.Give(newcomer, {"WHEEL_OF_FORTUNE", 3});
    auto& friends = host->kept.At("friends").Items();
    friends.insert(friends.begin(),
                   Json::Object({{"userId", newcomer.userId}, {"since", house.Now()}, {"paid", 0}, {"bonuses", 0}}));
    house.Invite(*host, friends.size());
  };
}

// His deposits add up; each level that they pass pays once.
void Friends::OnDeposit(Player& player, Cents amount) {
  Player* host = house.accounts.WithId(int(player.kept["invitedBy"].Int()));
  if (!host) return;
  for (Json& one : host->kept.At("friends").Items()) {
    if (one["userId"].Int() != player.userId) continue;
    const Cents before = ReadCents(one["paid"]), now = before + amount;
    one.Set("paid", MoneyNumber(now));
    for (const Json& level : host->kept["bonusTypes"][0]["config"]["params"][0]["bonusList"].Items()) {
      const Cents wanted = ReadCents(level["paymentSum"]);
      if (before >= wanted || now < wanted) continue;
      one.Set("bonuses", one["bonuses"].Int() + level["bonus"].Int());
      house.Give(*host, {level["currency"].Text(), level["bonus"].Double()});
    }
  }
}

Json Friends::Tell(Visit& visit) {
  const Json& kept = visit.player->kept;
  return Json::Object({{"code", kept["referralCode"]},
                       {"bonusCount", Bonuses(*visit.player)},
                       {"registrationCount", kept["friends"].Size()}});
}

Json Friends::MakeCode(Visit& visit) {
  visit.player->kept.Set("referralCode", CodeOf(*visit.player));
  return Tell(visit);
}

Json Friends::List(Visit& visit) {
  Json list = Json::List();
  for (const Json& one : visit.player->kept["friends"].Items())
    list.Add(Json::Object({{"bonusCount", one["bonuses"]}, {"registrationDate", one["since"].Text()}}));
  return Json::Object({{"page", visit.body["page"]}, {"hasNext", false}, {"referrals", list}});
}

const bool open = House::Open([](House& house) {
  auto friends = std::make_shared<Friends>(house);
  house.Codes([=](const std::string& code) { return friends->UseOf(code); });
  house.Deposited([=](Player& player, Cents amount) { friends->OnDeposit(player, amount); });
  house.Answer<Friends>(friends, {{"GET /api/v2/referral", &Friends::Tell},
                                  {"GET /api/v2/referral/code", &Friends::MakeCode},
                                  {"POST /api/v2/referral/statistics", &Friends::List}});
});

}  // namespace
}  // namespace standin
