/*
 * Keeps a player's currencies, things and statuses, and gives, spends and shows them. NameOf first
 * brings a currency's names to one form, so that it isn't kept twice. Give puts coins straight
 * into "own" and other currencies into the pocket that the prize names; Accept moves pockets into
 * "own", the amount that Has, TakeAway and Spend go by. WritePurse puts them on the balance.
 * Statuses are kept apart, with their times in milliseconds, and StatusOf picks the one in force.
 */
#include "standin/Purse.h"

#include <ranges>

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

// Those that the balance calls by a number. They have no pockets: whatever is given is there at once.
const std::vector<std::pair<std::string, const char*>> coins = {
    {"CRYSTAL", "TYPE_10"}, {"RUBY", "TYPE_20"}, {"SPARKS", "TYPE_30"}};

// No name on the right is also one on the left, so NameOf leaves its own results as they are.
// Spend needs that, as Has and TakeAway translate the name again.
const std::map<std::string, std::string, std::less<>> otherNames = {
    {"TYPE_10", "CRYSTAL"},      {"TYPE_20", "RUBY"},
    {"TYPE_30", "SPARKS"},       {"SPARK", "SPARKS"},
    {"SURPRISE", "MYSTERY_BOX"}, {"BIG_SURPRISE", "SUPER_MYSTERY_BOX"},
    {"UPGRADE", "SUPER_WHEEL"},  {"SECRET_WHEEL", "SECRET_WHEEL_1"}};

// From the lowest to the highest: GiveStatus walks up from one of them, StatusOf down from the
// top.
const std::vector<std::string> statuses = {"BRONZE", "SILVER", "GOLD", "DIAMOND"};

std::string NameOf(std::string_view kind) {
  auto other = otherNames.find(kind);
  return other == otherNames.end() ? std::string(kind) : other->second;
}

bool IsCoin(const std::string& kind) {
  return std::ranges::find(coins, kind, &std::pair<std::string, const char*>::first) != coins.end();
}

}  // namespace

double Has(const Player& player, std::string_view kind) { return player.kept["purse"][NameOf(kind)]["own"].Double(); }

// Stops at 0 instead of refusing: 5 taken from 3 leave 0. Spend is the one that refuses.
void TakeAway(Player& player, std::string_view kind, double count) {
  player.kept.At("purse").At(NameOf(kind)).Set("own", std::max(0.0, Has(player, kind) - count));
}

void Accept(Player& player, std::string_view kind, std::initializer_list<const char*> pockets) {
  Json& some = player.kept.At("purse").At(NameOf(kind));
  for (const char* pocket : pockets) {
    some.Set("own", some["own"].Double() + some[pocket].Double());
    // Without this a second call would add the same pocket again.
    some.Remove(pocket);
  }
}

void WritePurse(const Player& player, Json& balance) {
  Json money = Json::List(), rest = Json::List();
  // Coins are listed even at 0, other currencies only once the purse has an entry for them. Gifts
  // from campaigns count in both unconfirmed numbers: given 2 and fromCampaigns 1 are told as 3
  // and 1.
  for (const auto& [name, type] : coins) money.Add(Json::Object({{"balance", Has(player, name)}, {"type", type}}));
  for (const auto& [kind, some] : player.kept["purse"].Entries())
    if (!IsCoin(kind))
      rest.Add(Json::Object({{"currency", kind},
                             {"balance", some["own"].Double()},
                             {"unconfirmedBalance", some["given"].Double() + some["fromCampaigns"].Double()},
                             {"unconfirmedCampaignsBalance", some["fromCampaigns"].Double()}}));
  balance.Set("metaMoney", Json::Object({{"enabled", true}, {"balances", money}}));
  balance.Set("bonusBalances", rest);
}

Json Thing(const Json& english, const Json& russian, const Json& image) {
  return Json::Object({{"productName", russian}, {"productNameEng", english}, {"productImage", image}});
}

void House::Give(Player& player, const Prize& prize) {
  const std::string kind = NameOf(engine::Upper(prize.kind));
  if (kind == "MONEY") {
    // Rounded, since a product such as 0.29 * 100 falls just short of 29 and would lose a cent.
    player.balance += std::llround(prize.count * 100);
  } else if (!prize.thing.IsNull()) {
    Json thing = prize.thing;
    const long long id = NextId();
    // The status is chosen before a missing productType is filled in. Without one it is
    // IN_DELIVERY, which goes with the PHYSICAL set below.
    thing.Set("id", id)
        .Set("quantity", prize.count)
        .Set("purchaseDate", std::to_string(Now()))
        .Set("status", thing["productType"].Text() == "DIGITAL" ? "READY_FOR_PICK_UP" : "IN_DELIVERY");
    if (!thing.Has("productType")) thing.Set("productType", "PHYSICAL");
    auto& all = player.kept.At("things").Items();
    all.insert(all.begin(), thing);
    At(Now() + 120'000, player, "thing", id);  // the marketplace says that it is there
  } else if (std::ranges::count(statuses, kind)) {
    GiveStatus(player, kind, std::to_string(int(prize.count)), "BONUS");
  } else {
    Json& some = player.kept.At("purse").At(kind);
    const char* pocket = IsCoin(kind) ? "own" : prize.pocket;
    some.Set(pocket, some[pocket].Double() + prize.count);
  }
}

void House::Spend(Player& player, std::string_view kind, double count) const {
  const std::string name = NameOf(kind);
  // Refuses before anything has changed. The follow-ups run after the taking, so they find what is
  // left, and they get the name in its one form.
  if (Has(player, name) < count) throw Refusal(400, IsCoin(name) ? "NOT_ENOUGH_META_MONEY" : "BONUS_NOT_ENOUGH");
  TakeAway(player, name, count);
  for (const auto& follow : spent) follow(player, {name, count});
}

// Each status that he has, or will have: {"GOLD": {"since": ..., "until": ..., "rule": "TRIAL", "daysPeriod": "7"}}.
void House::GiveStatus(Player& player, const std::string& status, const std::string& days, const char* rule) const {
  // The new time begins when the same or a higher status ends: with GOLD until day 10, 7 days of
  // SILVER given on day 3 last until day 17. While the status itself still has time left, since
  // keeps its old value; else it is now.
  long long from = Now(), since = from;
  const auto rank = std::ranges::find(statuses, status);
  for (auto higher = rank; higher != statuses.end(); ++higher)
    from = std::max(from, player.kept["statuses"][*higher]["until"].Int());
  if (const Json& own = player.kept["statuses"][status]; own["until"].Int() > Now()) since = own["since"].Int();
  const auto start = engine::DateTime::FromUnixMs(from);
  // MONTH_END is the first moment, in UTC, of the month after the one in which the new time
  // begins: from 15 March it is 1 April.
  const long long until =
      days == "MONTH_END"
          ? engine::DateTime(start.Year(), start.Month(), 1).As(engine::DateKind::Utc).AddMonths(1).ToUnixMs()
          : start.AddDays(std::atoi(days.c_str())).ToUnixMs();
  player.kept.At("statuses")
      .Set(status, Json::Object({{"since", since}, {"until", until}, {"rule", rule}, {"daysPeriod", days}}));
}

// The highest that counts now.
Json House::StatusOf(const Player& player) const {
  for (const std::string& status : std::views::reverse(statuses)) {
    const Json& own = player.kept["statuses"][status];
    // Statuses that have ended stay in kept and are passed over here; the moment of until itself
    // no longer counts.
    if (own["until"].Int() <= Now()) continue;
    auto day = [&](const char* key) { return engine::DateTime::FromUnixMs(own[key].Int()).Text("yyyy-MM-dd"); };
    return Json::Object({{"id", 1},
                         {"userId", player.userId},
                         {"vipStatus", status},
                         {"rule", own["rule"]},
                         {"startTime", day("since")},
                         {"endTime", day("until")},
                         {"daysPeriod", own["daysPeriod"]}});
  }
  return {};
}

}  // namespace standin
