#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

namespace standin {
namespace {

std::string Now(double seconds = 0) {
  return std::to_string(engine::DateTime::UtcNow().AddSeconds(seconds).ToUnixMs());
}

bool IsDeposit(const Json& campaign) { return campaign["type"].Text().starts_with("DEPOSIT"); }
bool IsOn(const Json& one, const char* mark) { return !one[mark].Text().empty(); }

Json* FindById(Json& list, std::string_view id) {
  for (Json& one : list.Items())
    if (one["id"].Text() == id) return &one;
  return nullptr;
}

// Campaigns that bets and deposits complete. What they bring waits in the player's balance until he has seen it fly in.
class Campaigns {
 public:
  void OnBet(Bet& bet);
  void OnDeposit(Player& player, Cents amount);
  Ear Listen(Player& player);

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
  void Settle(Player& player);
  static void Win(Player& player, const std::string& type, int count, const char* pocket);
  void Tell(const Player& player, const std::string& game);

  std::map<Wire, std::pair<int, std::string>> ears;  // who listens to which game
};

void Campaigns::Win(Player& player, const std::string& type, int count, const char* pocket) {
  Json& prize = player.kept.At("campaignPrizes").At(type.starts_with("SECRET") ? "SECRET_WHEEL" : type);
  prize.Set(pocket, prize[pocket].Int() + count);
}

void Campaigns::Complete(Player& player, Json& campaign, Json& level, int times) {
  Json won = Json::List();
  for (Json& bonus : level.At("bonuses").Items()) {
    int count = int(bonus["count"].Int()) * times;
    bonus.Set("unconfirmedCount", bonus["unconfirmedCount"].Int() + count);
    bonus.Set("receivedCount", bonus["receivedCount"].Int() + count);
    Win(player, bonus["type"].Text(), count, "new");
    won.Add(Json::Object(
        {{"type", bonus["type"]}, {"count", count}, {"received", Now()}, {"expired", Now(604'800)}, {"used", ""}}));
  }
  Json& history = player.kept.At("campaignHistory");
  history.Items().insert(history.Items().begin(), Json::Object({{"id", campaign["id"].Int() * 100 + level["id"].Int()},
                                                                {"description", campaign["title"]},
                                                                {"prizes", won}}));
  bool isRange = campaign["type"].Text() == "DEPOSIT_RANGE";
  if (isRange && level["paid"].Double() < level["max"].Double()) return;
  level.Set("completed", Now());
  const auto& levels = std::as_const(campaign)["typeConditions"].Items();
  if (std::ranges::all_of(levels, [](const Json& one) { return IsOn(one, "completed"); }))
    campaign.Set("completed", Now());
  if (campaign["type"].Text() == "DEPOSIT_ORDERED" || campaign["type"].Text() == "DEPOSIT_LEVEL")
    campaign.Remove("activated");
}

// The player has seen what he won.
void Campaigns::Settle(Player& player) {
  for (auto& [type, prize] : player.kept.At("campaignPrizes").Entries()) {
    prize.Set("seen", prize["seen"].Int() + prize["new"].Int());
    prize.Remove("new");
  }
  Json& campaigns = player.kept.At("campaigns");
  for (Json& campaign : campaigns.Items())
    for (Json& level : campaign.At("typeConditions").Items()) {
      if (IsOn(level, "completed")) level.Set("confirmed", "true");
      for (Json& bonus : level.At("bonuses").Items()) bonus.Remove("unconfirmedCount");
    }
  std::erase_if(campaigns.Items(), [](const Json& one) { return IsOn(one, "completed"); });
}

Json Campaigns::List(Player& player) {
  if (player.kept["campaignsTold"].Bool()) Settle(player);
  bool hasNews = player.kept["campaigns"].Write().find("unconfirmedCount") != std::string::npos;
  player.kept.Set("campaignsTold", hasNews);
  return Json::Object({{"bonusCampaigns", player.kept["campaigns"]}});
}

Json Campaigns::Activate(const Visit& visit, bool force) {
  Json& all = visit.player->kept.At("campaigns");
  Json* campaign = FindById(all, visit.stars[0]);
  Json* level = campaign ? FindById(campaign->At("typeConditions"), visit.stars[1]) : nullptr;
  if (!level) throw Refusal(404, "CAMPAIGN_NOT_FOUND");
  auto refuse = [](const char* word) { return Json::Object({{"error", word}}); };
  for (Json& other : all.Items()) {
    if (IsDeposit(other) != IsDeposit(*campaign) || !IsOn(other, "activated") || IsOn(other, "completed")) continue;
    const auto& levels = std::as_const(other)["typeConditions"].Items();
    bool isBetweenLevels = &other == campaign && std::ranges::none_of(levels, [](const Json& one) {
      return IsOn(one, "activated") && !IsOn(one, "completed");
    });
    if (isBetweenLevels) continue;
    if (!force) return refuse(&other == campaign ? "LEVEL_ALREADY_ACTIVATED" : "TYPE_ALREADY_ACTIVATED");
    other.Remove("activated");
    for (Json& one : other.At("typeConditions").Items()) one.Remove("activated");
  }
  campaign->Set("activated", Now());
  level->Set("activated", Now());
  return Json::Object({{"error", nullptr}, {"bonusCampaigns", all}});
}

void Campaigns::OnDeposit(Player& player, Cents amount) {
  for (Json& campaign : player.kept.At("campaigns").Items()) {
    if (!IsDeposit(campaign) || !IsOn(campaign, "activated") || IsOn(campaign, "completed")) continue;
    for (Json& level : campaign.At("typeConditions").Items()) {
      bool isWithin = amount >= ReadCents(level["min"]) && (!level.Has("max") || amount <= ReadCents(level["max"]));
      if (!IsOn(level, "activated") || IsOn(level, "completed") || !isWithin) continue;
      Cents divider = ReadCents(level["divider"]);
      level.Set("paid", level["paid"].Double() + double(amount) / 100);
      return Complete(player, campaign, level, divider > 0 ? int(amount / divider) : 1);
    }
  }
}

bool Counts(const Json& campaign, const std::string& game) {
  const auto& games = campaign["games"].Items();
  return !IsDeposit(campaign) && IsOn(campaign, "activated") && !IsOn(campaign, "completed") &&
         (games.empty() ||
          std::ranges::any_of(games, [&](const Json& one) { return engine::SameIgnoringCase(one.Text(), game); }));
}

void Campaigns::OnBet(Bet& bet) {
  if (bet.player.demo || bet.price == 0) return;
  for (Json& campaign : bet.player.kept.At("campaigns").Items()) {
    if (!Counts(campaign, bet.game)) continue;
    for (Json& level : campaign.At("typeConditions").Items()) {
      if (IsOn(level, "completed")) continue;
      bool bySum = level.Has("sum");
      if (!bySum && bet.amount < ReadCents(level["bet"])) break;
      const char *wanted = bySum ? "sum" : "count", *reached = bySum ? "currSum" : "currCount";
      double now = std::min(level[wanted].Double(), level[reached].Double() + (bySum ? double(bet.price) / 100 : 1));
      level.Set(reached, now);
      if (now >= level[wanted].Double()) Complete(bet.player, campaign, level);
      break;
    }
  }
  Tell(bet.player, bet.game);
}

Json Campaigns::ProgressIn(const Player& player, const std::string& game) const {
  for (const Json& campaign : player.kept["campaigns"].Items()) {
    const auto& levels = campaign["typeConditions"].Items();
    bool isJustDone =
        IsOn(campaign, "completed") && levels.back()["currSum"].Double() + levels.back()["currCount"].Double() > 0;
    if (!Counts(campaign, game) && !isJustDone) continue;
    auto open = std::ranges::find_if(levels, [](const Json& one) { return !IsOn(one, "completed"); });
    const Json& level = open == levels.end() ? levels.back() : *open;
    double part = level.Has("sum") ? level["currSum"].Double() / level["sum"].Double()
                                   : level["currCount"].Double() / level["count"].Double();
    return Json::Object(
        {{"exist", true}, {"progress", Json::Object({{"progress", int(part * 100)}})}, {"bonuses", level["bonuses"]}});
  }
  return Json::Object({{"exist", false}});
}

Json Part(const Json& list, size_t from, size_t count) {
  Json part = Json::List();
  for (size_t i = from; i < std::min(from + count, list.Size()); ++i) part.Add(list[i]);
  return part;
}

// It gives fewer entries than it is asked for.
Json Campaigns::ListPast(Visit& visit) {
  size_t offset = size_t(std::atoi(visit.Query("offset").c_str())),
         limit = std::min(size_t(std::atoi(visit.Query("limit").c_str())), size_t(15));
  const Json& all = visit.player->kept["campaignHistory"];
  return Json::Object({{"page", offset / std::max<size_t>(limit, 1)},
                       {"hasNext", offset + limit < all.Size()},
                       {"campaignsHistory", Part(all, offset, limit)}});
}

// ---- the line on which games hear of it: STOMP

Ear Campaigns::Listen(Player& player) {
  Ear ear;
  ear.closed = [this](const Wire& wire) { ears.erase(wire); };
  ear.heard = [this, id = player.userId](const Wire& wire, const std::string& text) {
    using namespace std::string_literals;
    if (text.starts_with("CONNECT")) wire.Send("CONNECTED\nversion:1.2\n\n\0"s);
    size_t game = text.find("/user/queue/game/");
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
    wire.Send("MESSAGE\ndestination:/user/queue/game/" + listener.second + "\nsubscription:sub-2\n\n" + body.Write() +
              '\0');
  }
}

// ---- codes

Json Campaigns::ApplyCode(Visit& visit) {
  Player& player = *visit.player;
  auto refuse = [](const char* word) {
    return Json::Object({{"userPromoCode", nullptr}, {"error", word}, {"bonusCampaigns", nullptr}});
  };
  std::string code = engine::Upper(visit.body.Text());
  const Json known = player.kept["codes"][code];
  const Json& used = player.kept["promoCodes"];
  if (known.IsNull()) return refuse("not_found");
  if (known["isOver"].Bool()) return refuse("not_valid");
  if (std::ranges::any_of(used.Items(), [&](const Json& one) { return one["code"].Text() == code; }))
    return refuse("already_activated");
  for (const Json& bonus : known["bonuses"].Items()) {
    std::string kind = bonus["bonus"].Text();
    int count = int(bonus["count"].Int());
    if (kind == "MONEY") player.balance += ReadCents(bonus["count"]);
    if (auto meta = metaMoneyNames.find(kind); meta != metaMoneyNames.end()) AddMetaMoney(player, meta->second, count);
    if (kind.ends_with("WHEEL") || kind.starts_with("WHEEL")) Win(player, kind, count, "seen");
    if (kind.ends_with("SURPRISE"))
      Win(player, kind == "SURPRISE" ? "MYSTERY_BOX" : "SUPER_MYSTERY_BOX", count, "seen");
  }
  auto& lines = player.kept.At("promoCodes").Items();
  Json line =
      Json::Object({{"id", 802 + lines.size()}, {"code", code}, {"applied", Now()}, {"bonuses", known["bonuses"]}});
  lines.insert(lines.begin(), line);
  Json answer = Json::Object({{"userPromoCode", line}, {"error", nullptr}, {"bonusCampaigns", nullptr}});
  if (known.Has("opens")) {
    auto& campaigns = player.kept.At("campaigns").Items();
    campaigns.insert(campaigns.begin(), known["opens"]);
    answer.Set("bonusCampaigns", List(player));
  }
  return answer;
}

Json Campaigns::CheckCode(Visit& visit) {
  const Json& code = visit.player->kept["codes"][engine::Upper(visit.body.Text())];
  return Json::Object({{"isValid", code.IsObject() && !code["isOver"].Bool()}});
}

Json Campaigns::ListCodes(Visit& visit) {
  size_t page = size_t(visit.body["page"].Int()), size = size_t(visit.body["size"].Int(20));
  const Json& all = visit.player->kept["promoCodes"];
  return Json::Object(
      {{"page", page}, {"hasNext", (page + 1) * size < all.Size()}, {"promoCodes", Part(all, page * size, size)}});
}

const bool isOpen = House::Open([](House& house) {
  auto campaigns = std::make_shared<Campaigns>();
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

  house.AddToBalance([](const Player& player, Json& balance) {
    if (player.demo) return;
    for (const auto& [type, prize] : player.kept["campaignPrizes"].Entries())
      AddBonusBalance(balance, type, prize["seen"].Int(), prize["new"].Int(), prize["new"].Int());
  });
  house.Played([=](Bet& bet) { campaigns->OnBet(bet); });
  house.Deposited([=](Player& player, Cents amount) { campaigns->OnDeposit(player, amount); });
  house.Socket("/game/ws", [=](Player& player) { return campaigns->Listen(player); });
});

}  // namespace
}  // namespace standin
