/*
 * Runs a lottery that moves by the clock alone and, beside it, a jackpot that a single game fills.
 * No timer drives the lottery: each request works out a Stage from one kept opening moment, or
 * from the player's fixed scene, and derives codes, drawn digits and winners from the number of
 * the draw. Bets add codes and chances to the player's kept data, and a result stays unseen until
 * MarkSeen stores its number and gives the prize if he won. The game's jackpot does need a timer:
 * RoundOf sets the first one when somebody asks, and DrawJackpot sets the next.
 */
#include "engine/base/Text.h"
#include "standin/House.h"

// The jackpot lottery, and the jackpot that one game collects.
//
// The lottery has three tours. Each fills within 25 minutes and is drawn, digit by digit; after the last one it is over
// for a while, until the next lottery is announced and begins. Where it stands is the same for everybody. A player's
// kept "lottery" holds his "codes", the "bets" on the way to the next one and the last result that he has "seen"; with
// "isNew" he has never seen how far he is, and a game tells him at length. A scene says there where the lottery stands
// for him instead, and stays so: {"state": "ACTIVE", "tour": 1}, or "SOON", "PAUSE" (the next tour has no date yet),
// "DRAW" (from the moment somebody looks), "RESULT", "OVER" and "HIDDEN".
//
// "collecting": {"game": "brellow"} says which game collects a jackpot; with "state": "finished" it has ended.
namespace standin {
namespace {

constexpr long long second = 1000, minute = 60 * second, day = 1440 * minute;
constexpr long long fills = 25 * minute, draws = 2 * minute, rests = 20 * minute;  // a tour; between two lotteries
// Indexed by the tour's number minus one, so there must be as many limits as tours.
constexpr int tours = 3, limits[] = {1999999, 2999999, 4999999};
// 121 minutes: three times 25 + 2, then 20 of "OVER" and 20 of "SOON". Now() walks through the
// same pieces in the same order, so a change to one needs the same change in the other, or the
// stages no longer fit the count of lotteries.
constexpr long long cycle = tours * (fills + draws) + 2 * rests;
constexpr Cents betsForCode = 50'00, chancePrice = 10, jackpotSum = 50'000'00;
// WinCode must not give fewer digits than this: callers take its end with substr(codeLength -
// drawn), which throws if the start lies beyond the text.
constexpr int codeLength = 7;  // two in front, five more; as long as the codes of every tour
constexpr long long perDigit = 6 * second;

// The lottery's answers carry moments as text, while those about a game's jackpot carry them as
// numbers.
std::string At(long long moment) { return std::to_string(moment); }

// Worked out anew for each request and not kept. While "SOON", tour and result already belong to
// the coming lottery, and end is the moment when it begins.
struct Stage {
  std::string state;
  int tour = 2;
  long long start = 0, end = 0;
  long long result = 0;  // counts the draws: that of this tour
  // Only the scene "DRAW" sets it, to 3: three digits are there at the first look, and the other
  // four follow within 24 seconds.
  int digitsAtStart = 0;
};

// The number of the draw seeds the generator, so whoever asks about a draw gets the same code
// without its being kept. Numbers below 1 occur too: the scene "OVER" has tour 3 and result 1, so
// ListWinners asks for -1, 0 and 1, and all three get the fixed code.
std::string WinCode(long long result) {
  return result <= 1 ? "1418295" : std::to_string(1'000'000 + engine::Random(uint64_t(result)).Next(999'999));
}

// The number must lie between 1 and tours, as it picks the limit. The ids become 71 to 73, and
// "lastTourPrize" in TellStatus uses the same ones.
Json Tour(int number, Cents bets, const char* status) {
  return Json::Object({{"id", 70 + number},
                       {"number", number},
                       {"codesLimit", limits[number - 1]},
                       {"progressBetSum", bets / 100},
                       {"status", status}});
}

class Jackpots : public std::enable_shared_from_this<Jackpots> {
 public:
  explicit Jackpots(House& house) : house(house) {}
  void Open();

 private:
  static Json& Own(Player& player) { return player.kept.At("lottery"); }
  static const Json& Own(const Player& player) { return player.kept["lottery"]; }
  Stage Now() const;  // for everybody
  Stage StageOf(Player& player) const;
  int Drawn(const Stage& stage) const;
  // Both TellStatus, which announces the result, and MarkSeen, which settles it, ask here, so they
  // agree on which draw is meant.
  long long ResultFor(Player& player, const Stage& stage) const;  // that he hasn't seen yet; 0: none
  bool HasWon(const Player& player, long long result) const;
  std::vector<std::string> CodesOf(const Player& player, long long result) const;
  long long CodesLeft(const Stage& stage) const;
  Json Progress(const Player& player) const;

  // ---- the lottery
  void Join(Player& player) const;
  void AddFirstCard(Visit& visit, Json& profile) const;
  void OnPlayed(const Bet& bet);
  static void AddTile(Json& tiles);
  Json TellStatus(Visit& visit);
  Json TellProgress(Visit& visit) { return Progress(*visit.player); }
  Json TellRaffle(Visit& visit);
  Json MarkSeen(Visit& visit);
  Json CountCodes(Visit& visit);
  Json ListCodes(Visit& visit);
  Json ListWinners(Visit& visit);
  std::string Broadcast() const;

  // ---- the jackpot of a game
  struct Round {
    // ListJackpots makes up 10 and 11 as past jackpots, so the first real one is 12. Players see
    // the id less 8: 12 becomes number 4.
    int id = 12;
    double part = 0;  // of the whole sum
    bool isFull = false;
  };
  static std::string Collecting(const Player& player) { return player.kept["collecting"]["game"].Text(); }
  // Without the check for an empty name, a player who collects nowhere would match an empty star.
  static bool IsCollecting(const Visit& visit) {
    std::string game = Collecting(*visit.player);
    return !game.empty() && visit.stars[0] == game;
  }
  // Asking is enough to start the first round: it writes "began", "id" and "chances" and sets the
  // timer. Callers that read "chances" therefore call this first.
  Round RoundOf(Player& player) const;
  void DrawJackpot(Player& player, const Json& id) const;
  Json Collected(Player& player) const;
  Json TellCollected(Visit& visit);
  Json TellCollectedProgress(Visit& visit) { return Collected(*visit.player)["progress"]; }
  Json ListJackpots(Visit& visit);
  Json ListChances(Visit& visit);

  House& house;
};

// The object must already belong to a shared_ptr, or shared_from_this throws. The handlers hold
// copies of self, and these keep the object alive once the caller's temporary pointer is gone.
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
  house.Joined([self](Player& player) { self->Join(player); });
  house.Page("GET /lottery", [self](const Call&) { return self->Broadcast(); });
  house.Add("GET /api/v2/profile", [self](Visit& visit, Json& profile) { self->AddFirstCard(visit, profile); });
  house.Add("POST /api/v2/client-configuration/custom", [](Visit& visit, Json&) {
    if (visit.body["key"].Text() == "JackpotSpeedometerPopupShown") Own(*visit.player).Set("isNew", false);
  });
  house.Add("GET /api/v2/lobby/*", [self](Visit& visit, Json& record) {
    if (IsCollecting(visit)) record.Set("jackpotInfo", self->Collected(*visit.player));
  });
  house.Add("GET /api/v2/lobby/tiles", [](Visit&, Json& tiles) { AddTile(tiles.At("list")); });
  house.Played([self](Bet& bet) { self->OnPlayed(bet); });
  // Between the moment a jackpot is full and its draw, the game takes no bets. DrawJackpot sets a
  // new "began", which opens it again.
  house.Betting([self](Bet& bet) {
    if (bet.game == Collecting(bet.player) && self->RoundOf(bet.player).isFull)
      throw Refusal(400, "SELF_JACKPOT_NOT_CONFIGURED");
  });
  house.Due("jackpot is drawn", [self](Player& player, const Json& id) { self->DrawJackpot(player, id); });
  house.Finished([self](Visit& visit, Json& answer) {
    if (!visit.player->demo) answer.Set("jackpotProgress", self->Progress(*visit.player));
  });
}

// ---- where the lottery stands

// When the casino opens for the first time, the second tour is half full.
Stage Jackpots::Now() const {
  // Without a kept moment the lottery counts as opened 39.5 minutes ago: 27 for the first tour
  // with its draw and 12.5 of the second.
  const long long now = house.Now(), opened = house.kept["lotteryOpened"].Int(now - fills - draws - fills / 2);
  // Written back at once, because the default moves along with the clock: unless it is kept, the
  // lottery would stand at the same point forever.
  house.kept.Set("lotteryOpened", opened);
  const long long lotteries = (now - opened) / cycle;
  long long at = opened + lotteries * cycle;
  for (int tour = 1; tour <= tours; ++tour) {
    // Numbers run on through all lotteries, so a greater one is always a later draw, and "seen"
    // can be a single number. Tour 2 of the second lottery is 1 * 3 + 2 = 5.
    const long long result = lotteries * tours + tour;
    if (now < at + fills) return {"ACTIVE", tour, at, at + fills, result};
    at += fills;
    if (now < at + draws) return {"DRAW", tour, at, at + draws, result};
    at += draws;
  }
  const long long last = (lotteries + 1) * tours;
  if (now < at + rests) return {"OVER", tours, at, at + rests, last};
  // The result is already that of the coming first tour, so result - 1 is the last draw of the
  // lottery before, just as in "ACTIVE".
  return {"SOON", 1, at + rests, at + 2 * rests, last + 1};
}

Stage Jackpots::StageOf(Player& player) const {
  Json& own = Own(player);
  const std::string state = own["state"].Text();
  if (state.empty()) return Now();
  const long long now = house.Now();
  // A scene has its own clock, which starts with the first request that needs it; the times below
  // are counted from there.
  if (!own.Has("began")) own.Set("began", now);
  const long long began = own["began"].Int();
  if (state == "SOON" && now >= began + 3 * day + 7 * 60 * minute) {  // it begins, and from now on it is everybody's
    // This moves the opening for the whole house: every player without a scene stands at the start
    // of tour 1 too, and the draws count from 1 again. Removing "state" then lets this player
    // follow the common clock.
    house.kept.Set("lotteryOpened", now);
    own.Remove("state");
    return Now();
  }
  if (state == "SOON") return {state, 1, began, began + 3 * day + 7 * 60 * minute, 1};
  // The end keeps a day's distance from now, so this scene does not run out by itself.
  if (state == "DRAW") return {state, 1, began, now + day, 1, 3};
  if (state == "RESULT" || state == "OVER") return {state, state == "OVER" ? tours : 1, began, now + day, 1};
  // "ACTIVE", "PAUSE" and "HIDDEN" come here. The number of the tour serves as the result as well,
  // as in a first lottery; the end lies 25 minutes after the first look, so the codes left start
  // from the full limit.
  return {state, int(own["tour"].Int(2)), began - 2 * day, began + fills, own["tour"].Int(2)};
}

int Jackpots::Drawn(const Stage& stage) const {
  if (stage.state != "DRAW") return 0;
  // One digit every six seconds: in the common draw all seven are out after 42 seconds, and the
  // rest of the two minutes shows the whole code.
  return int(std::min<long long>(codeLength, stage.digitsAtStart + (house.Now() - stage.start) / perDigit));
}

long long Jackpots::ResultFor(Player& player, const Stage& stage) const {
  const long long seen = Own(player)["seen"].Int();
  const bool isShown = stage.state == "RESULT" || stage.state == "OVER" || Drawn(stage) >= codeLength;
  // While tour 2 of the first lottery is "ACTIVE", stage.result is 2 and the last result to show
  // is 1. In the draw of tour 2 it becomes 2 only with the seventh digit, so nobody learns the end
  // early.
  const long long last = isShown ? stage.result : stage.result - 1;
  // A scene "PAUSE" in tour 2 would otherwise announce result 1 as well.
  const bool isFixed = Own(player).Has("state");  // a scene tells of one result at most
  return last > seen && last > 0 && (isShown || !isFixed) ? last : 0;
}

// One player in five has the winning code, if he has any.
bool Jackpots::HasWon(const Player& player, long long result) const {
  const Json& own = Own(player);
  if (own.Has("state")) return own["won"].Bool();
  // The draw and the player seed the dice, so TellStatus, CodesOf and MarkSeen come to the same
  // answer for him without its being kept, as long as he has a code.
  return own["codes"].Int() > 0 && engine::Random(uint64_t(result * 7919 + player.userId)).Chance(0.2);
}

std::vector<std::string> Jackpots::CodesOf(const Player& player, long long result) const {
  std::vector<std::string> codes;
  // Only the number of codes is kept; the codes follow from their place, so those he has stay the
  // same when more are added. The first two are 1104821 and 1232740, and the remainder keeps each
  // at seven digits.
  for (long long i = 0; i < Own(player)["codes"].Int(); ++i)
    codes.push_back(std::to_string(1'000'000 + (104'821 + i * 127'919) % 999'999));
  // A winner must find the winning code among his own, so it takes the place of the first one; the
  // count does not change.
  if (!codes.empty() && HasWon(player, result)) codes.front() = WinCode(result);
  return codes;
}

long long Jackpots::CodesLeft(const Stage& stage) const {
  // The share of the 25 minutes still to come. With 12.5 minutes left in tour 2 it is 0.5, which
  // gives 1500000 of 2999999. The clamp matters for scenes, whose end may lie a day ahead or
  // already be past.
  const double left = double(stage.end - house.Now()) / double(fills);
  return std::llround(limits[stage.tour - 1] * std::clamp(left, 0.0, 1.0));
}

Json Jackpots::Progress(const Player& player) const {
  const Json& own = Own(player);
  // Each code moves him one place forward, until nobody is ahead.
  return Json::Object({{"ahead", std::max(0LL, 1308 - own["codes"].Int())},
                       {"codeCount", own["codes"].Int()},
                       {"multiplier", 1},
                       {"progress", MoneyNumber(own["bets"].Int())}});
}

// Results from before his time are none of his.
void Jackpots::Join(Player& player) const {
  Json& own = Own(player);
  // A scene brings its own idea of what he has seen.
  if (own.Has("state")) return;
  const Stage now = Now();
  // In "OVER" the stage still carries the last draw itself; in the other stages result is the draw
  // that is running or coming, so the one before it is the last he missed. Joining in tour 2 of
  // the first lottery stores 1.
  own.Set("seen", now.state == "OVER" ? now.result : now.result - 1);
}

// ---- the lottery

void Jackpots::AddFirstCard(Visit& visit, Json& profile) const {
  if (!profile["customConfigurations"].IsObject()) profile.Set("customConfigurations", Json::Object());
  // An empty text while he is new. The client posts the same key to its configuration once it has
  // told him, and the handler in Open then clears "isNew".
  profile.At("customConfigurations")
      .Set("JackpotSpeedometerPopupShown", Own(std::as_const(*visit.player))["isNew"].Bool() ? "" : "True");
}

void Jackpots::OnPlayed(const Bet& bet) {
  if (bet.player.demo) return;
  Json& own = Own(bet.player);
  const Cents wanted = house.market.Sum(betsForCode), bets = own["bets"].Int() + bet.price;
  // One bet can bring several codes, and the rest counts towards the next. If a code takes 5000, a
  // kept 4200 and a bet of 6000 make 10200: two codes, and 200 stay.
  own.Set("codes", own["codes"].Int() + bets / wanted).Set("bets", bets % wanted);
  if (bet.game != Collecting(bet.player)) return;
  Json& jackpot = bet.player.kept.At("collecting");
  // Rounded up, so a part of a chance counts as a whole one: a price of 25 gives (25 + 9) / 10 =
  // 3. The 40 is what he starts with if no round has written "chances" yet.
  jackpot.Set("chances", jackpot["chances"].Int(40) + (bet.price + chancePrice - 1) / chancePrice);
}

void Jackpots::AddTile(Json& tiles) {
  auto& list = tiles.Items();
  // The tile becomes the tenth, which its "order" repeats. Lists of 20 or fewer stay as they are.
  if (list.size() > 20)
    list.insert(list.begin() + 9, Json::Object({{"type", "JACKPOT"}, {"size", "SINGLE"}, {"order", 10}}));
}

Json Jackpots::TellStatus(Visit& visit) {
  Player& player = *visit.player;
  const Stage stage = StageOf(player);
  const long long result = ResultFor(player, stage);
  const bool hasSeen = Own(player)["seen"].Int() >= stage.result;
  // In "DRAW" having seen the result implies that all digits are out, since ResultFor hands it to
  // MarkSeen no earlier. From then on he is told of the next tour while others still watch.
  const bool isDrawn = stage.state == "RESULT" || stage.state == "OVER" || (stage.state == "DRAW" && hasSeen);
  const char* name = stage.state == "SOON"               ? "NOT_STARTED"
                     : stage.state == "PAUSE"            ? "GIVE_AWAY_NOT_STARTED"
                     : stage.state == "DRAW" && !hasSeen ? "GIVE_AWAY_STARTED"
                     : stage.state == "OVER"             ? "FINISHED"
                     : stage.state == "HIDDEN"           ? "HIDDEN"
                                                         : "ACTIVE";
  const Cents bets = house.market.Sum(betsForCode);
  Json all = Json::List();
  for (int tour = 1; tour <= tours; ++tour) {
    // After the draw of tour 1 this is 2, so the tours read "FINISHED", "ACTIVE", "NOT_ACTIVE". In
    // "OVER" it is 4, and all three are finished.
    const int running = stage.tour + isDrawn;
    all.Add(Tour(tour, bets, tour < running ? "FINISHED" : tour == running ? "ACTIVE" : "NOT_ACTIVE"));
  }
  Json status = Json::Object({{"jackpotStatus", name},
                              {"jackpotStartDate", At(stage.state == "SOON" ? stage.end : stage.start)},
                              {"jackpotTours", all},
                              {"tourCodesLeft", isDrawn && stage.tour < tours ? limits[stage.tour] : CodesLeft(stage)},
                              {"tourMultiplier", 1},
                              {"widgetWinAmount", 25},
                              {"widgetWinAmountSlot", 25}});
  if (!result) return status;
  // Back from the running number to the tour: result 6 gives 5 % 3 + 1 = 3.
  const int tour = int((result - 1) % tours) + 1;
  return status.Set("lastTourPrize", Json::Object({{"tourId", 70 + tour},
                                                   {"tourNumber", tour},
                                                   {"owner", HasWon(player, result)},
                                                   {"prizeName", "Car"},
                                                   {"prizeType", "CAR"},
                                                   {"winCode", WinCode(result)},
                                                   {"startFirstPhase", At(house.Now() - 2 * day)},
                                                   {"startSecondPhase", At(house.Now() - minute)}}));
}

Json Jackpots::TellRaffle(Visit& visit) {
  const Stage stage = StageOf(*visit.player);
  if (stage.state == "SOON") return Json::Object({{"tourNumber", tours + 1}});  // of the last lottery
  const bool isNext = stage.state == "RESULT" || Own(*visit.player)["seen"].Int() >= stage.result;
  Json raffle = Json::Object({{"tourNumber", std::min(tours, stage.tour + isNext)}});
  if (stage.state == "PAUSE") return raffle;
  const bool isDrawing = stage.state == "DRAW";
  // The first phase is the filling of the tour, the second its draw. A "DRAW" stage begins with
  // the draw, so the filling lies 25 minutes before it; otherwise the stage is taken as the
  // filling and the draw starts at its end.
  raffle.Set("startFirstPhase", At(isDrawing ? stage.start - fills : stage.start))
      .Set("startSecondPhase", At(isDrawing ? stage.start : stage.end));
  if (!isDrawing) return raffle;
  const int drawn = Drawn(stage);
  const std::string code = WinCode(stage.result);
  Json digits = Json::List();
  for (int reg = 0; reg < codeLength - 2; ++reg) {
    Json digit = Json::Object({{"register", reg}, {"digit", nullptr}});
    // The code is uncovered from its end, so register 4 comes first. With 1418295 and three digits
    // drawn, registers 2, 3 and 4 show 2, 9 and 5, while 0 and 1 stay null. The two in front are
    // left to "winLeadDigits", which gets both at once with the seventh.
    if (codeLength - 2 - reg <= drawn) digit.Set("digit", code[size_t(reg) + 2] - '0');
    digits.Add(digit);
  }
  raffle.Set("winCodeDigits", digits)
      .Set("winLeadDigits", drawn >= codeLength ? code.substr(0, 2) : "")
      .Set("raffleOnlineLink", house.home + "/lottery")
      .Set("startRaffleOnline", At(stage.start - 20 * second));
  if (drawn < codeLength)
    raffle.Set("nextSelectDigitTime", At(stage.start + (drawn - stage.digitsAtStart + 1) * perDigit));
  return raffle;
}

// He has seen the result; if it was his code, the car is on its way.
Json Jackpots::MarkSeen(Visit& visit) {
  Player& player = *visit.player;
  const long long result = ResultFor(player, StageOf(player));
  if (!result) return Json::Object();
  // Stored before the prize is given: a repeated request finds no unseen result and leaves above,
  // so the car is given once.
  Own(player).Set("seen", result);
  if (HasWon(player, result))
    house.Give(player, {.thing = Thing("Car", "Автомобиль", house.Picture("jackpots/lottery"))});
  return Json::Object();
}

Json Jackpots::CountCodes(Visit& visit) {
  const Stage stage = StageOf(*visit.player);
  const int drawn = Drawn(stage);
  const auto codes = CodesOf(*visit.player, stage.result);
  // With no digit drawn this is empty, and since every code ends with an empty text, all count as
  // active. That holds outside "DRAW" too, where Drawn gives 0.
  const std::string end = WinCode(stage.result).substr(size_t(codeLength - drawn));
  // While a tour fills, only the codes already handed out count; in other stages it is the whole
  // limit.
  long long all = limits[stage.tour - 1] - (stage.state == "ACTIVE" ? CodesLeft(stage) : 0), fits = all;
  // Each digit leaves about a tenth of the codes: 1999999 become 1999 after three. The answer
  // keeps at least one, for the winning code.
  for (int i = 0; i < drawn; ++i) fits /= 10;
  return Json::Object(
      {{"totalActiveCount", std::max(1LL, fits)},
       {"totalCount", all},
       {"userActiveCount", std::ranges::count_if(codes, [&](const auto& one) { return one.ends_with(end); })},
       {"userCount", codes.size()}});
}

Json Jackpots::ListCodes(Visit& visit) {
  const Stage stage = StageOf(*visit.player);
  const auto own = CodesOf(*visit.player, stage.result);
  const std::string end = WinCode(stage.result).substr(size_t(codeLength - Drawn(stage)));
  // Negative values become 0 before the cast, which would turn them into huge numbers. An offset
  // behind the last code gives an empty list, still with the full "totalCount".
  const size_t from = size_t(std::max(0LL, visit.body["offset"].Int())),
               count = size_t(std::max(0LL, visit.body["limit"].Int()));
  Json codes = Json::List();
  for (size_t i = from; i < std::min(own.size(), from + count); ++i)
    codes.Add(Json::Object({{"code", engine::ParseWhole(own[i]).value_or(0)}, {"active", own[i].ends_with(end)}}));
  return Json::Object({{"codes", codes}, {"totalCount", own.size()}});
}

Json Jackpots::ListWinners(Visit& visit) {
  const Stage stage = StageOf(*visit.player);
  const bool isDrawn = stage.state == "RESULT" || stage.state == "OVER";
  Json list = Json::List();
  for (int tour = 1; tour < stage.tour + isDrawn; ++tour) {
    // Counts back from the current draw to an earlier one of the same lottery: in tour 2 with
    // result 5, tour 1 is draw 4.
    const long long result = stage.result - stage.tour + tour;
    Json prizes = Json::List({Json::Object(
        {{"id", 1}, {"winCode", WinCode(result)}, {"prizeName", "Car"}, {"prizeType", "CAR"}, {"primary", true}})});
    // Three phones and four sums of money. Their codes are computed with a 1 in front, which
    // substr then cuts off, so zeros at the start survive: 11 steps down give 10266276 and thus
    // 0266276.
    for (int i = 2; i < 9; ++i)
      prizes.Add(Json::Object({{"id", i},
                               {"winCode", std::to_string(11418295 - (i + tour) * 104729).substr(1)},
                               {"prizeName", i < 5 ? "Phone" : house.market.Text("250")},
                               {"prizeType", i < 5 ? "PHONE" : "MONEY"},
                               {"primary", false}}));
    list.Add(Json::Object({{"tourNumber", tour}, {"prizes", prizes}}));
  }
  return Json::Object({{"list", list}});
}

// The page has no player, so it follows the common stage and ignores scenes. During the draw
// underlines stand for the digits to come: three drawn of 1418295 show ____295.
std::string Jackpots::Broadcast() const {
  const Stage stage = Now();
  const int drawn = stage.state == "DRAW" ? Drawn(stage) : codeLength;
  const std::string code = WinCode(stage.state == "DRAW" ? stage.result : stage.result - 1);
  return WritePage("Jackpot lottery · Лотерея «Джекпот»",
                   std::string(size_t(codeLength - drawn), '_') + code.substr(size_t(codeLength - drawn)),
                   drawn < codeLength);
}

// ---- the jackpot of a game

// It fills within a quarter of an hour, is drawn two minutes later, and the next one begins.
Jackpots::Round Jackpots::RoundOf(Player& player) const {
  constexpr long long filling = 15 * minute, waiting = 2 * minute;
  constexpr double atStart = 0.625;
  Json& jackpot = player.kept.At("collecting");
  if (jackpot["state"].Text() == "finished") return {12, 1, true};
  const long long now = house.Now();
  if (!jackpot.Has("began")) {
    // The first round is taken to have begun 9.375 minutes ago, so the player finds it at 62.5
    // percent and sees it full within 6 minutes. Later rounds start from nothing.
    jackpot.Set("began", now - std::llround(filling * atStart))
        .Set("id", 12)
        .Set("chances", jackpot["chances"].Int(40));
    house.At(jackpot["began"].Int() + filling + waiting, player, "jackpot is drawn", 12);
  }
  const double part = double(now - jackpot["began"].Int()) / double(filling);
  return {int(jackpot["id"].Int()), std::min(1.0, part), part >= 1};
}

void Jackpots::DrawJackpot(Player& player, const Json& id) const {
  Json& jackpot = player.kept.At("collecting");
  // Without a chance he can't win, and the dice are not thrown at all.
  const bool isHis = jackpot["chances"].Int() > 0 && house.dice.Chance(0.3);
  // Must come before "chances" is set to 0 below: ListChances still lists the chances of this
  // jackpot from here.
  Json drawn = Json::Object({{"id", id}, {"at", house.Now()}, {"chances", jackpot["chances"]}, {"isHis", isHis}});
  jackpot.Set("last", drawn);
  jackpot.Set("id", id.Int() + 1).Set("chances", 0).Set("began", house.Now());
  if (isHis) house.Give(player, {"MONEY", double(house.market.Sum(jackpotSum)) / 100});
  // 17 minutes are the filling and the waiting time in RoundOf; the three have to change together,
  // or the draw no longer falls two minutes after the jackpot is full.
  house.At(house.Now() + 17 * minute, player, "jackpot is drawn", id.Int() + 1);
}

Json Jackpots::Collected(Player& player) const {
  const Round round = RoundOf(player);
  constexpr long long period = 10 * minute;
  // Whole division cuts the time down to a full ten minutes: 1234567 becomes 1200000, and the next
  // update is due at 1800000.
  const long long start = house.Now() / period * period;
  Json progress = Json::Object({{"jackpotId", round.id},
                                {"periodStart", start},
                                {"periodProgress", 180},
                                {"totalProgress", std::llround(round.part * double(jackpotSum) / 100)},
                                {"periodDurationMinutes", 10},
                                {"nextUpdateTime", start + period}});
  return Json::Object({{"jackpotId", round.id},
                       {"active", !round.isFull},
                       {"finished", round.isFull},
                       {"chancePrice", MoneyNumber(chancePrice)},
                       {"totalAmount", jackpotSum / 100},
                       {"userChancesQuantity", player.kept["collecting"]["chances"].Int(40)},
                       {"progress", progress},
                       {"deductionPercent", 3},
                       {"publicNumber", round.id - 8}});
}

Json Jackpots::TellCollected(Visit& visit) {
  if (!IsCollecting(visit)) throw Refusal(404, "JACKPOT_UNKNOWN");
  return Collected(*visit.player);
}

Json Jackpots::ListJackpots(Visit& visit) {
  if (!IsCollecting(visit)) return Json::Object({{"jackpots", Json::List()}});
  const Round round = RoundOf(*visit.player);
  auto past = [&](int id, long long when, int ticket, int winner) {
    return Json::Object({{"id", id},
                         {"publicNumber", id - 8},
                         {"active", false},
                         {"finished", true},
                         {"amount", jackpotSum / 100},
                         {"drawDate", when},
                         {"winTicket", ticket},
                         {"winUserId", winner},
                         {"streamUrl", house.home + "/jackpot?ticket=" + std::to_string(ticket)}});
  };
  Json all = Json::List({Json::Object({{"id", round.id},
                                       {"publicNumber", round.id - 8},
                                       {"active", !round.isFull},
                                       {"finished", round.isFull},
                                       {"amount", jackpotSum / 100}})});
  const Json& last = visit.player->kept["collecting"]["last"];
  // There is no last jackpot before the first draw. Its winning ticket, id * 1000000, is the first
  // chance that ListChances computes for that id, so the winner finds it among his own.
  if (last.IsObject())
    all.Add(past(int(last["id"].Int()), last["at"].Int(), int(last["id"].Int()) * 1'000'000,
                 last["isHis"].Bool() ? visit.player->userId : 1717));
  all.Add(past(11, house.Now() - 12 * day, 20148, visit.player->userId));
  all.Add(past(10, house.Now() - 50 * day, 77213, 1717));
  return Json::Object({{"jackpots", all}});
}

Json Jackpots::ListChances(Visit& visit) {
  const Json& jackpot = visit.player->kept["collecting"];
  const long long id = visit.body["jackpotId"].Int(), from = visit.body["intervalFirstIndex"].Int(),
                  size = visit.body["intervalSize"].Int();
  // RoundOf runs before "chances" is read and fills it in for a player who has no round yet. The
  // -1 keeps an id of 0 from matching when nothing has been drawn.
  const long long own = id == RoundOf(*visit.player).id       ? jackpot["chances"].Int()
                        : id == jackpot["last"]["id"].Int(-1) ? jackpot["last"]["chances"].Int()
                        : id == 11                            ? 260
                                                              : 0;
  const std::string filter = visit.body["filter"].Text();  // "---01-7--"
  std::vector<long long> found;
  for (long long i = 0; i < own; ++i) {
    // Chances are not kept, only counted; each number follows from the jackpot and its place. For
    // jackpot 12 the third is 12000000 + 74 + 2 = 12000076.
    long long chance = id * 1000000 + i * 37 % 900000 + (id == 11 && i == 5 ? 0 : i);
    // Nine digits with zeros in front, to be compared place by place with the filter: 12000076
    // becomes 012000076.
    std::string digits = std::to_string(1000000000 + chance).substr(1);
    auto isSame = [](char wanted, char digit) { return wanted == '-' || wanted == digit; };
    // A dash fits any digit, so "-------76" finds 012000076. A filter that isn't nine characters
    // long finds nothing, because equal wants the same length.
    if (filter.empty() || std::ranges::equal(filter, digits, isSame)) found.push_back(chance);
  }
  // Counted after the filter, so the pages and "hasNext" refer to the chances that fit.
  const auto total = static_cast<long long>(found.size());
  Json chances = Json::List();
  for (long long i = from; i < std::min(total, from + size); ++i) chances.Add(found[size_t(i)]);
  return Json::Object(
      {{"jackpotId", id}, {"chances", chances}, {"hasNext", from + size < total}, {"totalQuantity", total}});
}

const bool open = House::Open([](House& house) {
  house.Page("GET /jackpot",
             [](const Call& call) { return WritePage("Jackpot", "No. " + QueryValue(call.query, "ticket")); });
  std::make_shared<Jackpots>(house)->Open();
});

}  // namespace
}  // namespace standin
