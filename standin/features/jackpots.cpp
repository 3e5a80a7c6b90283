#include "standin/House.h"

// The jackpot lottery, and the jackpot that one game collects. Where the lottery stands is kept for each player as
// "lottery": {"state": "ACTIVE"}; other states are "SOON", "PAUSE" (the next tour has no date yet), "DRAW" (digits come
// one after the other, from the moment somebody looks), "RESULT", "OVER" and "HIDDEN"; with "isNew" he has never seen
// how far he is, and a game tells him at length. Whoever isn't new stands in the second tour. "collecting": {"game":
// "brellow", "state": "finished"} says which game collects, and that it has ended.
namespace standin {
namespace {

constexpr long long second = 1000, day = 86'400 * second;
constexpr Cents betsForCode = 50'00, chancePrice = 10, jackpotSum = 50'000'00;
const std::string winCode = "1418295";  // two in front, five more; as long as the codes of every tour
const int codeLength = static_cast<int>(winCode.size());

std::string At(long long moment) { return std::to_string(moment); }

std::string State(const Player& player) { return player.kept["lottery"]["state"].Text("ACTIVE"); }

struct Lottery {
  Cents bets = 0;
  int codes = 24;
  long long drawBegan = 0;
  bool seen = false, wasTold = false;  // the result of the draw; how far he is
  int chances = 40;
};

constexpr long long perDigit = 6 * second;
int Drawn(const Lottery& own) {
  return own.drawBegan ? static_cast<int>(std::min<long long>(codeLength, 3 + (Now() - own.drawBegan) / perDigit)) : 0;
}

Json Progress(const Lottery& own) {
  return Json::Object(
      {{"ahead", 1284}, {"codeCount", own.codes}, {"multiplier", 1}, {"progress", MoneyNumber(own.bets)}});
}

Json Tour(int number, int limit, const char* status) {
  return Json::Object({{"id", 70 + number},
                       {"number", number},
                       {"codesLimit", limit},
                       {"progressBetSum", betsForCode / 100},
                       {"status", status}});
}

Json Status(const Player& player, const Lottery& own) {
  std::string state = State(player);
  bool isResult = (state == "RESULT" || (state == "DRAW" && Drawn(own) >= codeLength &&
                                         Now() > own.drawBegan + (codeLength - 2) * perDigit)) &&
                  !own.seen;
  const char* name = state == "SOON"                ? "NOT_STARTED"
                     : state == "PAUSE"             ? "GIVE_AWAY_NOT_STARTED"
                     : state == "DRAW" && !own.seen ? "GIVE_AWAY_STARTED"
                     : state == "OVER"              ? "FINISHED"
                     : state == "HIDDEN"            ? "HIDDEN"
                                                    : "ACTIVE";
  bool isNew = player.kept["lottery"]["isNew"].Bool();
  bool isSecond = state == "RESULT" || state == "OVER" || own.seen || (state == "ACTIVE" && !isNew);
  Json status =
      Json::Object({{"jackpotStatus", name},
                    {"jackpotStartDate", At(Now() + (state == "SOON" ? 3 * day + 7 * 3600 * second : -20 * day))},
                    {"jackpotTours", Json::List({Tour(1, 1999999, isSecond ? "FINISHED" : "ACTIVE"),
                                                 Tour(2, 2999999, isSecond ? "ACTIVE" : "NOT_ACTIVE"),
                                                 Tour(3, 4999999, "NOT_ACTIVE")})},
                    {"tourCodesLeft", 1412650},
                    {"tourMultiplier", 1},
                    {"widgetWinAmount", 25},
                    {"widgetWinAmountSlot", 25}});
  if (isResult)
    status.Set("lastTourPrize", Json::Object({{"tourId", 71},
                                              {"tourNumber", 1},
                                              {"owner", player.kept["lottery"]["won"].Bool()},
                                              {"prizeName", "Car"},
                                              {"prizeType", "CAR"},
                                              {"winCode", winCode},
                                              {"startFirstPhase", At(Now() - 2 * day)},
                                              {"startSecondPhase", At(Now() - 60 * second)}}));
  return status;
}

Json Raffle(const Player& player, const Lottery& own) {
  std::string state = State(player);
  if (state == "SOON") return Json::Object({{"tourNumber", 4}});  // of the last lottery
  Json raffle = Json::Object({{"tourNumber", own.seen ? 2 : 1}});
  if (state == "PAUSE") return raffle;
  raffle.Set("startFirstPhase", At(Now() - 2 * day))
      .Set("startSecondPhase", At(Now() + (state == "DRAW" ? -60 * second : 9 * day)));
  if (state != "DRAW") return raffle;
  int drawn = Drawn(own);
  Json digits = Json::List();
  for (int reg = 0; reg < codeLength - 2; ++reg) {
    Json digit = Json::Object({{"register", reg}, {"digit", nullptr}});
    if (codeLength - 2 - reg <= drawn) digit.Set("digit", winCode[reg + 2] - '0');
    digits.Add(digit);
  }
  raffle.Set("winCodeDigits", digits)
      .Set("winLeadDigits", drawn >= codeLength ? winCode.substr(0, 2) : "")
      .Set("raffleOnlineLink", "https://example.org/live")
      .Set("startRaffleOnline", At(own.drawBegan - 20 * second));
  if (drawn < codeLength) raffle.Set("nextSelectDigitTime", At(own.drawBegan + (drawn - 2) * perDigit));
  return raffle;
}

// ---- the jackpot of a game

std::string Collecting(const Player& player) { return player.kept["collecting"]["game"].Text(); }

Json Collected(const Player& player, const Lottery& own) {
  long long period = 10 * 60 * second, start = Now() / period * period;
  bool isFinished = player.kept["collecting"]["state"].Text() == "finished";
  Json progress = Json::Object({{"jackpotId", 12},
                                {"periodStart", start},
                                {"periodProgress", 180},
                                {"totalProgress", isFinished ? 50000 : 31250},
                                {"periodDurationMinutes", 10},
                                {"nextUpdateTime", start + period}});
  return Json::Object({{"jackpotId", 12},
                       {"active", !isFinished},
                       {"finished", isFinished},
                       {"chancePrice", MoneyNumber(chancePrice)},
                       {"totalAmount", jackpotSum / 100},
                       {"userChancesQuantity", own.chances},
                       {"progress", progress},
                       {"deductionPercent", 3},
                       {"publicNumber", 4}});
}

class Jackpots : public std::enable_shared_from_this<Jackpots> {
 public:
  explicit Jackpots(House& house) : house(house) {}
  void Open();

 private:
  Lottery& Own(const Player& player);
  static bool IsCollecting(const Visit& visit) {
    std::string game = Collecting(*visit.player);
    return !game.empty() && visit.stars[0] == game;
  }

  // ---- the lottery
  void AddFirstCard(Visit& visit, Json& profile);
  void OnCustom(Visit& visit);
  void OnPlayed(const Bet& bet);
  void AddProgress(Visit& visit, Json& answer);
  static void AddTile(Json& tiles);
  Json TellStatus(Visit& visit) { return Status(*visit.player, Own(*visit.player)); }
  Json TellProgress(Visit& visit) { return Progress(Own(*visit.player)); }
  Json TellRaffle(Visit& visit) { return Raffle(*visit.player, Own(*visit.player)); }
  Json MarkSeen(Visit& visit);
  Json CountCodes(Visit& visit);
  Json ListCodes(Visit& visit);
  Json ListWinners(Visit& visit);

  // ---- the jackpot of a game
  static void CheckOpen(const Bet& bet);
  void AddJackpot(Visit& visit, Json& record);
  Json TellCollected(Visit& visit);
  Json TellCollectedProgress(Visit& visit) { return Collected(*visit.player, Own(*visit.player))["progress"]; }
  Json ListJackpots(Visit& visit);
  Json ListChances(Visit& visit);

  House& house;
  std::map<int, Lottery> all;
};

void Jackpots::Open() {
  auto self = shared_from_this();
  house.Answer<Jackpots>(self, {{"GET /api/v3/jackpot/status", &Jackpots::TellStatus},
                                {"GET /api/v3/jackpot/progress", &Jackpots::TellProgress},
                                {"GET /api/v3/jackpot/tour-raffle", &Jackpots::TellRaffle},
                                {"GET /api/v3/jackpot/tour-prize-view/*", &Jackpots::MarkSeen},
                                {"GET /api/v3/jackpot/codes-total", &Jackpots::CountCodes},
                                {"POST /api/v3/jackpot/codes-status", &Jackpots::ListCodes},
                                {"GET /api/v3/jackpot/winners", &Jackpots::ListWinners},
                                {"GET /api/v3/self_jackpot/*/info", &Jackpots::TellCollected},
                                {"GET /api/v3/self_jackpot/*/progress", &Jackpots::TellCollectedProgress},
                                {"GET /api/v3/self_jackpot/*", &Jackpots::ListJackpots},
                                {"POST /api/v3/self_jackpot/chances", &Jackpots::ListChances}});
  house.Add("GET /api/v2/profile", [self](Visit& visit, Json& profile) { self->AddFirstCard(visit, profile); });
  house.Add("POST /api/v2/client-configuration/custom", [self](Visit& visit, Json&) { self->OnCustom(visit); });
  house.Add("GET /api/v2/lobby/*", [self](Visit& visit, Json& record) { self->AddJackpot(visit, record); });
  house.Add("GET /api/v2/lobby/tiles", [](Visit&, Json& tiles) { AddTile(tiles.At("list")); });
  house.Played([self](Bet& bet) { self->OnPlayed(bet); });
  house.Betting([](Bet& bet) { CheckOpen(bet); });
  house.Finished([self](Visit& visit, Json& answer) { self->AddProgress(visit, answer); });
}

Lottery& Jackpots::Own(const Player& player) {
  Lottery& lottery = all[player.userId];
  if (!lottery.drawBegan && State(player) == "DRAW") lottery.drawBegan = Now();
  return lottery;
}

void Jackpots::AddFirstCard(Visit& visit, Json& profile) {
  if (!profile["customConfigurations"].IsObject()) profile.Set("customConfigurations", Json::Object());
  bool isNew = visit.player->kept["lottery"]["isNew"].Bool() && !Own(*visit.player).wasTold;
  profile.At("customConfigurations").Set("JackpotSpeedometerPopupShown", isNew ? "" : "True");
}

void Jackpots::OnCustom(Visit& visit) {
  if (visit.body["key"].Text() == "JackpotSpeedometerPopupShown") Own(*visit.player).wasTold = true;
}

void Jackpots::OnPlayed(const Bet& bet) {
  if (bet.player.demo) return;
  Lottery& lottery = Own(bet.player);
  lottery.bets += bet.price;
  lottery.codes += static_cast<int>(lottery.bets / betsForCode);
  lottery.bets %= betsForCode;
  if (bet.game == Collecting(bet.player))
    lottery.chances += static_cast<int>((bet.price + chancePrice - 1) / chancePrice);
}

void Jackpots::AddProgress(Visit& visit, Json& answer) {
  if (!visit.player->demo && State(*visit.player) == "ACTIVE")
    answer.Set("jackpotProgress", Progress(Own(*visit.player)));
}

void Jackpots::AddTile(Json& tiles) {
  auto& list = tiles.Items();
  if (list.size() > 20)
    list.insert(list.begin() + 9, Json::Object({{"type", "JACKPOT"}, {"size", "SINGLE"}, {"order", 10}}));
}

Json Jackpots::MarkSeen(Visit& visit) {
  Own(*visit.player).seen = true;
  return Json::Object();
}

Json Jackpots::CountCodes(Visit& visit) {
  const Lottery& lottery = Own(*visit.player);
  int fits = State(*visit.player) == "DRAW" ? std::max(1, 587349 >> (3 * Drawn(lottery))) : 587349;
  return Json::Object({{"totalActiveCount", fits},
                       {"totalCount", 587349},
                       {"userActiveCount", fits > 9000 ? lottery.codes : 1},
                       {"userCount", lottery.codes}});
}

Json Jackpots::ListCodes(Visit& visit) {
  const Lottery& lottery = Own(*visit.player);
  long long from = visit.body["offset"].Int(), count = visit.body["limit"].Int();
  Json codes = Json::List();
  for (long long i = from; i < std::min<long long>(lottery.codes, from + count); ++i)
    codes.Add(Json::Object({{"code", (104821 + i * 127919) % 1900000}, {"active", i % 3 != 1}}));
  return Json::Object({{"codes", codes}, {"totalCount", lottery.codes}});
}

Json Jackpots::ListWinners(Visit&) {
  Json prizes = Json::List(
      {Json::Object({{"id", 1}, {"winCode", winCode}, {"prizeName", "Car"}, {"prizeType", "CAR"}, {"primary", true}})});
  for (int i = 2; i < 9; ++i)
    prizes.Add(Json::Object({{"id", i},
                             {"winCode", std::to_string(11418295 - i * 104729).substr(1)},
                             {"prizeName", i < 5 ? "Phone" : house.market.Text("250")},
                             {"prizeType", i < 5 ? "PHONE" : "MONEY"},
                             {"primary", false}}));
  return Json::Object({{"list", Json::List({Json::Object({{"tourNumber", 1}, {"prizes", prizes}})})}});
}

void Jackpots::CheckOpen(const Bet& bet) {
  if (bet.game == Collecting(bet.player) && bet.player.kept["collecting"]["state"].Text() == "finished")
    throw Refusal(400, "SELF_JACKPOT_NOT_CONFIGURED");
}

void Jackpots::AddJackpot(Visit& visit, Json& record) {
  if (IsCollecting(visit)) record.Set("jackpotInfo", Collected(*visit.player, Own(*visit.player)));
}

Json Jackpots::TellCollected(Visit& visit) {
  if (!IsCollecting(visit)) throw Refusal(404, "JACKPOT_UNKNOWN");
  return Collected(*visit.player, Own(*visit.player));
}

Json Jackpots::ListJackpots(Visit& visit) {
  if (!IsCollecting(visit)) return Json::Object({{"jackpots", Json::List()}});
  bool isFinished = visit.player->kept["collecting"]["state"].Text() == "finished";
  auto past = [](int id, int number, long long when, int ticket, int winner) {
    return Json::Object({{"id", id},
                         {"publicNumber", number},
                         {"active", false},
                         {"finished", true},
                         {"amount", 50000},
                         {"drawDate", when},
                         {"winTicket", ticket},
                         {"winUserId", winner},
                         {"streamUrl", "https://example.org/draw/" + std::to_string(id)}});
  };
  Json running = Json::Object(
      {{"id", 12}, {"publicNumber", 4}, {"active", !isFinished}, {"finished", isFinished}, {"amount", 50000}});
  return Json::Object({{"jackpots", Json::List({running, past(11, 3, Now() - 12 * day, 20148, visit.player->userId),
                                                past(10, 2, Now() - 50 * day, 77213, 1717)})}});
}

Json Jackpots::ListChances(Visit& visit) {
  long long id = visit.body["jackpotId"].Int(), from = visit.body["intervalFirstIndex"].Int(),
            size = visit.body["intervalSize"].Int();
  long long total = id == 12 ? Own(*visit.player).chances : id == 11 ? 260 : 0;
  const std::string filter = visit.body["filter"].Text();  // "---01-7--"
  std::vector<long long> found;
  for (long long i = 0; i < total; ++i) {
    long long chance = id * 1000000 + i * 37 % 900000 + (id == 11 && i == 5 ? 0 : i);
    std::string digits = std::to_string(1000000000 + chance).substr(1);
    auto isSame = [](char wanted, char digit) { return wanted == '-' || wanted == digit; };
    if (filter.empty() || std::ranges::equal(filter, digits, isSame)) found.push_back(chance);
  }
  total = static_cast<long long>(found.size());
  Json chances = Json::List();
  for (long long i = from; i < std::min(total, from + size); ++i) chances.Add(found[i]);
  return Json::Object(
      {{"jackpotId", id}, {"chances", chances}, {"hasNext", from + size < total}, {"totalQuantity", total}});
}

const bool open = House::Open([](House& house) { std::make_shared<Jackpots>(house)->Open(); });

}  // namespace
}  // namespace standin
