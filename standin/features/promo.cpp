/*
 * Runs bonus campaigns and promo codes. Bets and deposits move the levels of a player's activated
 * campaigns forward, and a reached level has its bonuses granted, logged in his history and set to
 * run out seven days later. The state of each player is Json in player.kept, while the one
 * Campaigns object holds only the house and the open sockets. Wins stay unconfirmed until they are
 * settled, which happens on a later listing, when prizes run out or when the campaigns are
 * renewed. The block at the end hooks all this to the house's routes, events and timers.
 */
#include <climits>
#include <cstdlib>
#include <ranges>

#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

// Times are in milliseconds, so campaignsLast is 691,200,000 + 21,600,000 = 712,800,000, or 8 days
// and 6 hours.
constexpr long long day = 86'400'000, campaignsLast = 8 * day + day / 4, prizesLast = 7;  // the last in days

bool IsDeposit(const Json& campaign) { return campaign["type"].Text().starts_with("DEPOSIT"); }
// Marks such as "activated", "completed" and "used" hold a time as text. Removing a mark or
// leaving it empty turns it off.
bool IsOn(const Json& one, const char* mark) { return !one[mark].Text().empty(); }

// The pointer leads into the list itself, so writes through it change the list, and it must not be
// kept across adding or erasing entries. Null means no entry has this id.
Json* FindById(Json& list, std::string_view id) {
  for (Json& one : list.Items())
    if (one["id"].Text() == id) return &one;
  return nullptr;
}

// Campaigns that bets and deposits complete. What they bring waits in the player's balance until he has seen it fly in.
class Campaigns {
 public:
  explicit Campaigns(House& house) : house(house) {}
  void OnBet(Bet& bet);
  void OnDeposit(Player& player, Cents amount);
  void OnSpent(Player& player, const Prize& spent) const;
  void RunOut(Player& player, const Json& id);
  void Renew(Player& player);
  House::Use UseOf(const std::string& code);
  Ear Listen(Player& player);

  // The overloads that take a Visit fit the route table at the end. The private ones hold the
  // work, so that ApplyCode can list campaigns too and both ways of activating share one body.
  Json List(Visit& visit) { return List(*visit.player); }
  Json Activate(Visit& visit) { return Activate(visit, false); }
  Json ActivateAnyway(Visit& visit) { return Activate(visit, true); }
  Json TellProgress(Visit& visit) { return ProgressIn(*visit.player, visit.stars[0]); }
  Json TellNews(Visit& visit) { return Json::Object({{"exist", !visit.player->kept["campaignsTold"].Bool()}}); }
  Json ListPast(Visit& visit);

  Json CheckCode(Visit& visit);
  Json ApplyCode(Visit& visit);
  Json ListCodes(Visit& visit);

 private:
  Json List(Player& player);
  Json Activate(const Visit& visit, bool force);
  Json ProgressIn(const Player& player, const std::string& game) const;
  void Complete(Player& player, Json& campaign, Json& level, int times = 1);
  Json Apply(Player& player, const std::string& code, const char* pocket = "own");
  void Settle(Player& player);
  bool IsOver(const Json& campaign) const { return campaign["finish"].Int() <= house.Now(); }
  bool Counts(const Json& campaign, const std::string& game) const;
  // The time as text, moved ahead by whole days: Now(prizesLast) is the moment seven days from
  // now.
  std::string Now(long long days = 0) const { return std::to_string(house.Now() + days * day); }
  void Tell(const Player& player, const std::string& game);

  House& house;
  // Holds the user id and the game's name. There is one entry for each wire, so a second
  // subscription on the same wire replaces the first.
  std::map<Wire, std::pair<int, std::string>> ears;  // who listens to which game
};

// Grants a level's bonuses `times` over: a bonus with a count of 5 and times 3 brings 15. A bet
// always passes 1, a deposit as many as the full steps it has filled.
void Campaigns::Complete(Player& player, Json& campaign, Json& level, int times) {
  const long long id = house.NextId();
  Json won = Json::List();
  for (Json& bonus : level.At("bonuses").Items()) {
    int count = int(bonus["count"].Int()) * times;
    // Two tallies, because one level can pay out several times. Settle removes the unconfirmed
    // one, which List takes as the sign of news, while the received one stays.
    bonus.Set("unconfirmedCount", bonus["unconfirmedCount"].Int() + count);
    bonus.Set("receivedCount", bonus["receivedCount"].Int() + count);
    house.Give(player, {bonus["type"].Text(), double(count), "fromCampaigns"});
    // Coins are marked as used from the start, so OnSpent never charges spending to them and
    // RunOut never takes them back.
    const bool isCoin = bonus["type"].Text() == "CRYSTAL";  // he has them for good
    won.Add(Json::Object({{"type", bonus["type"]},
                          {"count", count},
                          {"received", Now()},
                          {"expired", Now(prizesLast)},
                          {"used", isCoin ? Now() : ""}}));
  }
  // The newest entry goes first. OnSpent relies on this order when it walks the list backwards to
  // reach the oldest prize.
  Json& history = player.kept.At("campaignHistory");
  history.Items().insert(history.Items().begin(),
                         Json::Object({{"id", id}, {"description", campaign["title"]}, {"prizes", won}}));
  // The id travels with the timer, so that RunOut can find this very entry among the others.
  house.At(house.Now() + prizesLast * day, player, "campaign prizes run out", id);
  // A DEPOSIT_RANGE level stays open until "paid" reaches "max", so later deposits can bring its
  // bonuses again. OnDeposit must therefore store "paid" before it calls this method.
  bool isRange = campaign["type"].Text() == "DEPOSIT_RANGE";
  if (isRange && level["paid"].Double() < level["max"].Double()) return;
  level.Set("completed", Now());
  const auto& levels = std::as_const(campaign)["typeConditions"].Items();
  if (std::ranges::all_of(levels, [](const Json& one) { return IsOn(one, "completed"); }))
    campaign.Set("completed", Now());
  // These types need a fresh activation for each level: without the campaign's mark OnDeposit
  // passes it by until the player activates the next one.
  if (campaign["type"].Text() == "DEPOSIT_ORDERED" || campaign["type"].Text() == "DEPOSIT_LEVEL")
    campaign.Remove("activated");
}

// Whatever is spent belongs to the oldest prize of its kind.
void Campaigns::OnSpent(Player& player, const Prize& spent) const {
  // If 5 are spent and the oldest entry has 3 with 1 already spent, it takes 2 and becomes used,
  // and the other 3 go to the next entry.
  double left = spent.count;
  for (Json& entry : std::views::reverse(player.kept.At("campaignHistory").Items()))
    for (Json& prize : entry.At("prizes").Items()) {
      if (left <= 0 || prize["type"].Text() != spent.kind || IsOn(prize, "used")) continue;
      const double now = std::min(left, prize["count"].Double() - prize["spent"].Double());
      left -= now;
      prize.Set("spent", prize["spent"].Double() + now);
      if (prize["spent"].Double() >= prize["count"].Double()) prize.Set("used", Now());
    }
}

// Settles first, so that prizes still waiting in "fromCampaigns" are accepted before the unspent
// rest is taken away. Of 10 with 4 spent, 6 go. If the entry is not found, nothing is taken.
void Campaigns::RunOut(Player& player, const Json& id) {
  Settle(player);
  if (Json* entry = FindById(player.kept.At("campaignHistory"), id.Text()))
    for (const Json& prize : (*entry)["prizes"].Items())
      if (!IsOn(prize, "used"))
        TakeAway(player, prize["type"].Text(), prize["count"].Double() - prize["spent"].Double());
}

// All have ended by now, and the next ones begin.
void Campaigns::Renew(Player& player) {
  Settle(player);
  player.kept.Set("campaigns", house.Anew(player, "campaigns"));
  house.At(house.Now() + campaignsLast, player, "campaigns");
}

// The player has seen what he won.
void Campaigns::Settle(Player& player) {
  // Walks its own Json of the purse instead of the kept one, because Accept is handed the player
  // and may change what is being walked.
  for (const Json purse = player.kept["purse"]; const auto& [kind, some] : purse.Entries())
    if (some.Has("fromCampaigns")) Accept(player, kind, {"fromCampaigns"});
  Json& campaigns = player.kept.At("campaigns");
  for (Json& campaign : campaigns.Items())
    for (Json& level : campaign.At("typeConditions").Items()) {
      if (IsOn(level, "completed")) level.Set("confirmed", "true");
      for (Json& bonus : level.At("bonuses").Items()) bonus.Remove("unconfirmedCount");
    }
  // Completed campaigns leave the list only here and not in Complete, so that List and ProgressIn
  // can still show the finished state. This comes last, after the levels are confirmed.
  std::erase_if(campaigns.Items(), [&](const Json& one) { return IsOn(one, "completed") || IsOver(one); });
}

// A win is shown once before it is settled. The first call finds "unconfirmedCount", returns it
// and sets "campaignsTold"; the next call settles, finds none and clears the flag.
Json Campaigns::List(Player& player) {
  if (player.kept["campaignsTold"].Bool()) Settle(player);
  std::erase_if(player.kept.At("campaigns").Items(), [&](const Json& one) { return IsOver(one); });
  // Searches the written-out Json, which finds the key at whatever depth it sits.
  bool hasNews = player.kept["campaigns"].Write().find("unconfirmedCount") != std::string::npos;
  player.kept.Set("campaignsTold", hasNews);
  return Json::Object({{"bonusCampaigns", player.kept["campaigns"]}});
}

// Allows one running campaign among the deposit ones and one among the others. The two stars in
// the route are the ids of the campaign and the level. Unknown ids throw a 404, while a conflict
// is a normal reply with an error word.
Json Campaigns::Activate(const Visit& visit, bool force) {
  Json& all = visit.player->kept.At("campaigns");
  Json* campaign = FindById(all, visit.stars[0]);
  Json* level = campaign ? FindById(campaign->At("typeConditions"), visit.stars[1]) : nullptr;
  if (!level) throw Refusal(404, "CAMPAIGN_NOT_FOUND");
  auto refuse = [](const char* word) { return Json::Object({{"error", word}}); };
  for (Json& other : all.Items()) {
    if (IsDeposit(other) != IsDeposit(*campaign) || !IsOn(other, "activated") || IsOn(other, "completed")) continue;
    const auto& levels = std::as_const(other)["typeConditions"].Items();
    // A campaign still activated whose started levels are all completed is only waiting for its
    // next level, so it doesn't stand in its own way.
    bool isBetweenLevels = &other == campaign && std::ranges::none_of(levels, [](const Json& one) {
      return IsOn(one, "activated") && !IsOn(one, "completed");
    });
    if (isBetweenLevels) continue;
    // Without force the loop changes nothing before it returns, so a refused activation leaves all
    // marks as they were.
    if (!force) return refuse(&other == campaign ? "LEVEL_ALREADY_ACTIVATED" : "TYPE_ALREADY_ACTIVATED");
    // Only the activation is dropped. Sums, counts and completed levels stay, so a campaign
    // activated again goes on from where it was.
    other.Remove("activated");
    for (Json& one : other.At("typeConditions").Items()) one.Remove("activated");
  }
  // Set after the loop, since with force the loop may have cleared the marks of this same
  // campaign.
  campaign->Set("activated", Now());
  level->Set("activated", Now());
  return Json::Object({{"error", nullptr}, {"bonusCampaigns", all}});
}

// Where every full 20 count, all deposits add up.
void Campaigns::OnDeposit(Player& player, Cents amount) {
  for (Json& campaign : player.kept.At("campaigns").Items()) {
    if (!IsDeposit(campaign) || !IsOn(campaign, "activated") || IsOn(campaign, "completed") || IsOver(campaign))
      continue;
    for (Json& level : campaign.At("typeConditions").Items()) {
      if (!IsOn(level, "activated") || IsOn(level, "completed")) continue;
      // Amounts are compared in cents. A level without "max" has no upper limit.
      const Cents least = ReadCents(level["min"]), most = level.Has("max") ? ReadCents(level["max"]) : LLONG_MAX,
                  divider = ReadCents(level["divider"]), before = ReadCents(level["paid"]);
      const Cents paid = divider > 0 ? std::min(most, before + amount) : amount;
      // With a divider, only newly filled steps count: at 20 a step, 15 paid before and 30 now
      // make 45, so 45/20 - 15/20 = 2 - 0 = 2 times. With a "max" of 100, 90 before and 30 now
      // stop at 100, which gives 5 - 4 = 1. Without a divider, this single deposit must lie
      // between "min" and "max", and counts once.
      const int times = divider > 0 ? int(paid / divider - before / divider) : amount >= least && amount <= most;
      // With a divider the sum is kept even if no step was filled, or small deposits would never
      // add up.
      if (divider > 0 || times > 0) level.Set("paid", double(paid) / 100);
      // Returns at once, so one deposit pays out for one level at most.
      if (times > 0) return Complete(player, campaign, level, times);
    }
  }
}

// Tells whether a bet on this game moves the campaign forward. An empty list of games admits every
// game.
bool Campaigns::Counts(const Json& campaign, const std::string& game) const {
  const auto& games = campaign["games"].Items();
  return !IsDeposit(campaign) && IsOn(campaign, "activated") && !IsOn(campaign, "completed") && !IsOver(campaign) &&
         (games.empty() ||
          std::ranges::any_of(games, [&](const Json& one) { return engine::SameIgnoringCase(one.Text(), game); }));
}

// What a level doesn't need counts for the next one.
void Campaigns::OnBet(Bet& bet) {
  if (bet.player.demo || bet.price == 0) return;
  for (Json& campaign : bet.player.kept.At("campaigns").Items()) {
    if (!Counts(campaign, bet.game)) continue;
    // Each campaign starts with the full price, so one bet can advance several campaigns at once.
    Cents rest = bet.price;
    for (Json& level : campaign.At("typeConditions").Items()) {
      if (IsOn(level, "completed")) continue;
      const bool bySum = level.Has("sum");
      // Breaks instead of skipping ahead, because levels are filled in their order: a bet too
      // small for this one must not reach those behind it.
      if (rest <= 0 || (!bySum && bet.amount < ReadCents(level["bet"]))) break;
      const char *wanted = bySum ? "sum" : "count", *reached = bySum ? "currSum" : "currCount";
      // Counts are scaled by 100 just like money, so one bet is 100 and a count of 3 is 300, and
      // the same sums serve both kinds. If a level wants 50 and has 45, a bet of 12 gives it 5 and
      // carries 7 to the next. A level that counts bets uses up the whole bet.
      const Cents missing = ReadCents(level[wanted]) - ReadCents(level[reached]),
                  counted = bySum ? std::min(missing, rest) : 100;
      rest = bySum ? rest - counted : 0;
      level.Set(reached, double(ReadCents(level[reached]) + counted) / 100);
      if (counted >= missing) Complete(bet.player, campaign, level);
    }
  }
  Tell(bet.player, bet.game);
}

Json Campaigns::ProgressIn(const Player& player, const std::string& game) const {
  for (const Json& campaign : player.kept["campaigns"].Items()) {
    const auto& levels = campaign["typeConditions"].Items();
    // A finished campaign is still reported until it is settled, so that the player sees the full
    // bar. Deposits fill neither "currSum" nor "currCount", which keeps their campaigns out.
    bool isJustDone =
        IsOn(campaign, "completed") && levels.back()["currSum"].Double() + levels.back()["currCount"].Double() > 0;
    if (!Counts(campaign, game) && !isJustDone) continue;
    auto open = std::ranges::find_if(levels, [](const Json& one) { return !IsOn(one, "completed"); });
    const Json& level = open == levels.end() ? levels.back() : *open;
    double part = level.Has("sum") ? level["currSum"].Double() / level["sum"].Double()
                                   : level["currCount"].Double() / level["count"].Double();
    // The percentage is cut, not rounded: 2 of 3 bets show as 66.
    return Json::Object(
        {{"exist", true}, {"progress", Json::Object({{"progress", int(part * 100)}})}, {"bonuses", level["bonuses"]}});
  }
  return Json::Object({{"exist", false}});
}

// A start beyond the end gives an empty list, and a count beyond it stops at the last entry.
Json Part(const Json& list, size_t from, size_t count) {
  Json part = Json::List();
  for (size_t i = from; i < std::min(from + count, list.Size()); ++i) part.Add(list[i]);
  return part;
}

// It gives fewer entries than it is asked for.
Json Campaigns::ListPast(Visit& visit) {
  // A limit that is no number reads as 0, hence the divisor of at least 1 below. "hasNext" uses
  // the capped limit, so a client that asks for 50 gets 15 and still learns that more follow.
  size_t offset = size_t(std::atoi(visit.Query("offset").c_str())),
         limit = std::min(size_t(std::atoi(visit.Query("limit").c_str())), size_t(15));
  // "spent" is stripped from a local value only, since OnSpent and RunOut need it in the kept
  // history.
  Json all = visit.player->kept["campaignHistory"];
  for (Json& entry : all.Items())
    for (Json& prize : entry.At("prizes").Items()) prize.Remove("spent");
  return Json::Object({{"page", offset / std::max<size_t>(limit, 1)},
                       {"hasNext", offset + limit < all.Size()},
                       {"campaignsHistory", Part(all, offset, limit)}});
}

// ---- the line on which games hear of it: STOMP

Ear Campaigns::Listen(Player& player) {
  Ear ear;
  ear.closed = [this](const Wire& wire) { ears.erase(wire); };
  // Holds the user's id instead of a reference to the player, as the handler outlives this call.
  ear.heard = [this, id = player.userId](const Wire& wire, const std::string& text) {
    using namespace std::string_literals;
    // A STOMP frame ends with a zero byte. The s suffix keeps it in the string, where a plain
    // literal would be cut off before it.
    if (text.starts_with("CONNECT")) wire.Send("CONNECTED\nversion:1.2\n\n\0"s);
    size_t game = text.find("/user/queue/game/");
    // The prefix is 17 characters long, and the name runs from there to the end of the line:
    // "destination:/user/queue/game/abc" gives "abc".
    if (text.starts_with("SUBSCRIBE") && game != text.npos)
      ears[wire] = {id, text.substr(game + 17, text.find('\n', game) - game - 17)};
  };
  return ear;
}

void Campaigns::Tell(const Player& player, const std::string& game) {
  Json progress = ProgressIn(player, game);
  if (!progress["exist"].Bool()) return;
  for (const auto& [wire, listener] : ears) {
    if (listener.first != player.userId || !engine::SameIgnoringCase(listener.second, game)) continue;
    Json body = Json::Object({{"version", 1},
                              {"type", "CASHBACK_BET_PROGRESS"},
                              {"progress", progress["progress"]["progress"]},
                              {"date", Now()},
                              {"bonuses", progress["bonuses"]}});
    // The destination repeats the name as the client spelled it, since the match above ignores
    // case. The added '\0' ends the frame.
    wire.Send("MESSAGE\ndestination:/user/queue/game/" + listener.second + "\nsubscription:sub-2\n\n" + body.Write() +
              '\0');
  }
}

// ---- codes

// What a code brings, and what his list of codes says of it. `pocket`: where its wheels and surprises go.
Json Campaigns::Apply(Player& player, const std::string& code, const char* pocket) {
  // Doesn't check whether the code is known, over or already used, so callers must do that first.
  Json known = player.kept["codes"][code];
  auto& bonuses = known.At("bonuses").Items();
  auto find = [&](const char* what) {
    return std::ranges::find_if(bonuses, [=](const Json& one) { return one["bonus"].Text() == what; });
  };
  // Without sparks in the market their count turns into crystals: 5 SPARKS and 10 CRYSTAL become
  // 15 CRYSTAL. The count is read before the erase, which invalidates the iterator, and crystals
  // are looked up after it.
  if (auto sparks = find("SPARKS"); sparks != bonuses.end() && !house.market.HasSparks()) {
    const double count = (*sparks)["count"].Double();
    bonuses.erase(sparks);
    if (auto crystals = find("CRYSTAL"); crystals != bonuses.end())
      crystals->Set("count", (*crystals)["count"].Double() + count);
    else bonuses.push_back(Json::Object({{"bonus", "CRYSTAL"}, {"count", count}}));
  }
  for (const Json& bonus : bonuses) house.Give(player, {bonus["bonus"].Text(), bonus["count"].Double(), pocket});
  auto& lines = player.kept.At("promoCodes").Items();
  // Records the bonuses after the exchange, so the list shows what was really given. ApplyCode
  // also looks here to refuse a code the second time.
  Json line = Json::Object({{"id", house.NextId()}, {"code", code}, {"applied", Now()}, {"bonuses", known["bonuses"]}});
  lines.insert(lines.begin(), line);
  if (known.Has("opens")) {
    auto& campaigns = player.kept.At("campaigns").Items();
    campaigns.insert(campaigns.begin(), known["opens"]);
  }
  return line;
}

// Whoever signs up with it has used it. The lobby tells him what it has brought.
House::Use Campaigns::UseOf(const std::string& code) {
  // No player exists yet at this point, so the codes are made for an empty one. An unknown or
  // ended code gives an empty Use; otherwise the grant waits in the returned function until there
  // is a player.
  const Json known = house.Anew({}, "codes")[code];
  if (known.IsNull() || known["isOver"].Bool()) return {};
  return [this, code](Player& player) { Apply(player, code, "given"); };
}

Json Campaigns::ApplyCode(Visit& visit) {
  Player& player = *visit.player;
  auto refuse = [](const char* word) {
    return Json::Object({{"userPromoCode", nullptr}, {"error", word}, {"bonusCampaigns", nullptr}});
  };
  std::string code = engine::Upper(visit.body.Text());
  const Json& known = player.kept["codes"][code];
  if (known.IsNull()) return refuse("not_found");
  if (known["isOver"].Bool()) return refuse("not_valid");
  for (const Json& one : player.kept["promoCodes"].Items())
    if (one["code"].Text() == code) return refuse("already_activated");
  const bool opens = known.Has("opens");
  // Items in braces are evaluated from left to right, so Apply has already added the opened
  // campaign when List runs. A code that opens none leaves the list null.
  return Json::Object(
      {{"userPromoCode", Apply(player, code)}, {"error", nullptr}, {"bonusCampaigns", opens ? List(player) : Json()}});
}

Json Campaigns::CheckCode(Visit& visit) {
  const Json& code = visit.player->kept["codes"][engine::Upper(visit.body.Text())];
  return Json::Object({{"isValid", code.IsObject() && !code["isOver"].Bool()}});
}

// Pages count from zero: page 1 of size 20 holds entries 20 to 39, and "hasNext" needs more than
// 40 in all.
Json Campaigns::ListCodes(Visit& visit) {
  size_t page = size_t(visit.body["page"].Int()), size = size_t(visit.body["size"].Int(20));
  const Json& all = visit.player->kept["promoCodes"];
  return Json::Object(
      {{"page", page}, {"hasNext", (page + 1) * size < all.Size()}, {"promoCodes", Part(all, page * size, size)}});
}

const bool isOpen = House::Open([](House& house) {
  // Each handler below holds a share of this pointer, which keeps the object alive as long as any
  // of them.
  auto campaigns = std::make_shared<Campaigns>(house);
  const std::string root = "/api/v2/user-bonus-campaign";
  house.Answer<Campaigns>(campaigns, {{"GET " + root, &Campaigns::List},
                                      {"GET " + root + "/*/*/activate", &Campaigns::Activate},
                                      {"GET " + root + "/*/*/activateForce", &Campaigns::ActivateAnyway},
                                      {"GET " + root + "/isGameExistInActiveCampaigns/*", &Campaigns::TellProgress},
                                      {"GET " + root + "/isNewCampaignsAvailable", &Campaigns::TellNews},
                                      {"GET " + root + "/history", &Campaigns::ListPast},
                                      {"POST /api/v2/promocode", &Campaigns::ListCodes},
                                      {"POST /api/v2/promocode/validate", &Campaigns::CheckCode},
                                      {"POST /api/v2/promocode/apply", &Campaigns::ApplyCode}});
  house.Answer("GET /api/v2/profile/bonusBalance", [&house](Visit& visit) {
    return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
  });

  house.Played([=](Bet& bet) { campaigns->OnBet(bet); });
  house.Deposited([=](Player& player, Cents amount) { campaigns->OnDeposit(player, amount); });
  house.Spent([=](Player& player, const Prize& spent) { campaigns->OnSpent(player, spent); });
  house.Joined([=, &house](Player& player) { house.At(house.Now() + campaignsLast, player, "campaigns"); });
  // The names of the timers must match those passed to house.At, here and in Complete and Renew,
  // or the due work won't find its handler.
  house.Due("campaigns", [=](Player& player, const Json&) { campaigns->Renew(player); });
  house.Due("campaign prizes run out", [=](Player& player, const Json& id) { campaigns->RunOut(player, id); });
  house.Codes([=](const std::string& code) { return campaigns->UseOf(code); });
  house.Socket("/game/ws", [=](Player& player) { return campaigns->Listen(player); });
});

}  // namespace
}  // namespace standin
