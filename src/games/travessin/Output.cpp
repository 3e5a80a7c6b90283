#include "games/travessin/Output.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace games::travessin {
namespace {

constexpr int lines = 9;
constexpr int prizeCells[] = {17, 16, 6, 7};  // the casino's numbers for the places above the reels

int GetReelIndexForCell(long long cell) {
  auto found = std::ranges::find(prizeCells, cell);
  return found == std::end(prizeCells) ? -1 : static_cast<int>(found - prizeCells);
}

std::optional<Decimal> Exact(std::string_view key) { return Decimal::Parse(raw(key).Text()); }

PrizeKind KindOf(const std::string& type) {
  const std::pair<const char*, PrizeKind> kinds[] = {{"", PrizeKind::Cash},
                                                     {"cash", PrizeKind::Cash},
                                                     {"multiplier", PrizeKind::Multiplier},
                                                     {"free_spins", PrizeKind::FreeSpins},
                                                     {"freespins", PrizeKind::FreeSpins},
                                                     {"wild_symbols", PrizeKind::WildSymbols}};
  for (auto [name, kind] : kinds)
    if (engine::Lower(type) == name) return kind;
  return PrizeKind::Other;
}

// The casino may send a symbol's name in place of its number.
int SymbolOf(const std::string& name) {
  const std::pair<const char*, int> names[] = {
      {"Pic_a", 1}, {"Pic_b", 2}, {"Pic_c", 3}, {"Pic_d", 4},   {"A", 5},
      {"K", 6},     {"Q", 7},     {"J", 8},     {"Wild", wild}, {"AW", activatorWild}};
  for (auto [known, id] : names)
    if (name == known) return id;
  return static_cast<int>(engine::ParseWhole(name).value_or(-1));
}

}  // namespace

// ---- prizes

TravessinPrize::TravessinPrize() : Kind(KindOf(raw("type").Text())), Value(Exact("value").value_or(Decimal())) {
  for (const char* key : {"id", "position", "cell"})
    if (long long cell = raw(key).Int(); cell > 0) Reel = GetReelIndexForCell(cell);
}

TravessinSpecialGame::TravessinSpecialGame() {
  if (Json active = raw("active_fields"); active.IsArray()) {
    Activated.emplace();
    for (const Json& cell : active.Items()) Activated->push_back(GetReelIndexForCell(cell.Int()));
  }
  Json positions = raw("positions");
  if (std::ranges::any_of(positions.Entries(), [](const auto& one) { return one.second.IsObject(); }))
    ReadTyped(positions);
  else if (Prizes.empty()) ReadNumeric(positions);
  std::erase_if(Prizes, [](const TravessinPrize& prize) { return prize.Reel < 0; });
}

// Reads prizes that are sent as records, each under the number of its reel.
void TravessinSpecialGame::ReadTyped(const Json& positions) {
  Prizes.clear();
  for (const auto& [key, value] : positions.Entries()) {
    auto reel = engine::ParseWhole(key);
    if (!reel || *reel < 0 || *reel >= reels || !value.IsObject()) {
      MQLogger::LogWarning("Travessin: skipping prize position '" + key + "'.");
      continue;
    }
    Prizes.push_back(ReadRecord<TravessinPrize>(value));
    Prizes.back().Reel = static_cast<int>(*reel);
  }
  if (!Activated) MQLogger::LogWarning("Travessin: typed prizes without active_fields, treating as none.");
  Activated.emplace();
  const Json active = raw("active_fields");
  for (const Json& reel : active.Items())
    if (reel.Int(-1) >= 0 && reel.Int() < reels) Activated->push_back(static_cast<int>(reel.Int()));
    else MQLogger::LogWarning("Travessin: skipping active field " + reel.Text() + ".");
}

// Reads prizes that are sent as bare numbers. These are only shown, unless the casino names them among the won ones.
void TravessinSpecialGame::ReadNumeric(const Json& positions) {
  if (!Activated) Activated.emplace();
  for (const auto& [key, value] : positions.Entries())
    if (auto amount = Decimal::Parse(value.Text()))
      Prizes.emplace_back(PrizeKind::Other, GetReelIndexForCell(engine::ParseWhole(key).value_or(-1)), *amount);
    else MQLogger::LogWarning("Travessin: skipping position '" + key + "'.");
}

bool TravessinSpecialGame::IsActivated(int reel) const { return !Activated || Contains(*Activated, reel); }

std::vector<TravessinPrize> TravessinSpecialGame::Sorted(bool wilds) const {
  std::vector<TravessinPrize> won;
  for (const TravessinPrize& prize : Prizes)
    if (IsActivated(prize.Reel) && (prize.Kind == PrizeKind::WildSymbols) == wilds) won.push_back(prize);
  std::ranges::sort(won, {}, [](const TravessinPrize& prize) { return std::pair(prize.Kind, prize.Reel); });
  return won;
}

std::vector<TravessinPrize> TravessinSpecialGame::GetActivatedPrizesSorted() const { return Sorted(false); }
std::vector<TravessinPrize> TravessinSpecialGame::GetActivatedWildPrizes() const { return Sorted(true); }

Decimal GetMultiplierSum(const std::vector<TravessinPrize>& prizes) {
  Decimal sum;
  for (const TravessinPrize& prize : prizes)
    if (prize.Kind == PrizeKind::Multiplier && prize.Value > Decimal()) sum += prize.Value;
  return sum.IsZero() ? Decimal(1) : sum;
}

// ---- the window

TravessinChangeSymbol::TravessinChangeSymbol() {
  std::string type = raw("type").Text(), name = raw("current_symbol_name").Text(),
              before = raw("previous_symbol_name").Text();
  if (type != "change_symbol" && type != "change_symbols") {
    MQLogger::LogWarning("Travessin: unsupported field manipulation '" + type + "', skipping.");
    Position = -1;
    return;
  }
  if (!name.empty()) Symbol = SymbolOf(name);
  for (const char* key : {"current_symbol", "symbol_to_expand"})
    if (Symbol < 1) Symbol = ReadWhole<int>(raw(key), -1);
  Previous = ReadWhole<int>(raw("previous_symbol"), -1);
  if (Previous < 1 && !before.empty()) Previous = SymbolOf(before);
}

void TravessinChangeSymbol::Put(int symbol, std::vector<int>& window) const {
  if (Position >= 0 && Position < static_cast<int>(window.size()) && symbol > 0) window[Position] = symbol;
}

// ---- a spin

PlayTravessinOutputParam::PlayTravessinOutputParam() {
  std::vector<int> initial = field("initial_game_field");
  Window = std::move(initial);
  if (GameField.size() < Window.size() || (!Window.empty() && !FieldManipulations.empty())) {
    GameField = Window;
    for (const TravessinChangeSymbol& change : FieldManipulations) change.Apply(GameField);
  }
  if (Window.size() < GameField.size()) {  // only the end was told: it leads back to what the reels land on
    Window = GameField;
    for (size_t i = FieldManipulations.size(); i-- > 0;) FieldManipulations[i].ApplyReverse(Window);
  }
  std::ranges::replace(Window, -1, blank);
  std::ranges::replace(GameField, -1, blank);
  std::ranges::replace(GameField, activatorWild, wild);  // once its key has gone

  std::vector<TravessinSpecialGame> games = field("special_games"), outer = field("outer_frame");
  if (games.empty()) games = std::move(outer);
  auto frame = std::ranges::find(games, "outer_frame",
                                 [](const TravessinSpecialGame& game) { return engine::Lower(game.Type); });
  if (!games.empty()) SpecialGame = frame == games.end() ? games.front() : *frame;
  else SpecialGame.Activated.emplace();

  ReadLines();
  ReadWins();
}

void PlayTravessinOutputParam::ReadLines() {
  struct Combination {
    int Line = field("line"), Symbol = field("symbol"), Count = field("count");
    bool IsNamed = !raw("line").IsNull();  // if not, only its cells say where it is
    std::vector<int> Positions = field("win_positions");
    Decimal Win = Exact("win").value_or(Decimal());
  };
  std::vector<Combination> combinations = field("win_combinations");
  LineWins.clear();
  for (const Combination& one : combinations) {
    LineWin& win = LineWins.emplace_back(Default<LineWin>());
    win.WinningSymbol = one.Symbol;
    win.Line = one.Line;
    win.Pc = win.CombinationDegree = one.Positions.empty() ? one.Count : static_cast<int>(one.Positions.size());
    win.Win = one.Win;
    if (one.Line < 0 || one.Line >= lines || !one.IsNamed) win.WayPos = one.Positions;
    SumLineWinsExact += one.Win;
  }
  if (auto sum = Exact("base_game_win")) SumLineWinsExact = *sum;
}

// Takes the casino's own sums, and calculates only those that it has left out.
void PlayTravessinOutputParam::ReadWins() {
  struct Group {
    struct Entry {
      int Reel = GetReelIndexForCell(raw("element_id").Int());
      Decimal Win = Exact("win").value_or(Decimal());
    };
    std::vector<Entry> Wins = field("win");
  };
  std::vector<Group> groups = field("special_game_wins");
  if (!groups.empty()) specialGameSum.emplace();
  for (const Group& group : groups)
    for (const Group::Entry& entry : group.Wins) {
      specialGameWins.emplace(entry.Reel, entry.Win);
      *specialGameSum = *specialGameSum + entry.Win;
    }

  std::vector<TravessinPrize> prizes = SpecialGame.GetActivatedPrizesSorted();
  auto result = Exact("result_win");
  if (!result) result = Exact("win");
  ExactResultWin =
      result ? *result : (SumLineWinsExact + Exact("cash_win").value_or(SumCashWinsExact())) * GetMultiplierSum(prizes);

  HasCumulWin = !raw("cumul_win").IsNull();
  HasFreespinsLeft = !raw("freespins_left").IsNull();
  if (HasFreespinsLeft) FsLeft = field("freespins_left");
  int started = ReadValue<int>(raw("fs_activation_info")["start_amount_of_freespins"]),
      added = field("freespins_additional");
  if (Json awarded = raw("freespins_awarded"); !awarded.IsNull()) AwardedFreeSpins = ReadValue<int>(awarded);
  else if (started > 0 || added > 0) AwardedFreeSpins = started > 0 ? started : added;
  else
    for (const TravessinPrize& prize : prizes)
      if (prize.Kind == PrizeKind::FreeSpins) AwardedFreeSpins += static_cast<int>(prize.Value.ToDouble());
  Special.reset();
  if (AwardedFreeSpins < 1) return;
  Special = Default<LineSpecial>();
  Special->Symb = activatorWild;
  Special->FsWin = AwardedFreeSpins;
}

Decimal PlayTravessinOutputParam::SumCashWinsExact() const {
  if (specialGameSum) return *specialGameSum;
  Decimal sum;
  for (int reel = 0; reel < reels; ++reel) sum += GetCashForReelExact(reel);
  return sum;
}

Decimal PlayTravessinOutputParam::GetCashForReelExact(int reel) const {
  if (auto paid = specialGameWins.find(reel); paid != specialGameWins.end()) return paid->second;
  for (const TravessinPrize& prize : SpecialGame.GetActivatedPrizesSorted())
    if (prize.Kind == PrizeKind::Cash && prize.Reel == reel) return prize.Value;
  return {};
}

// ---- surprises

std::vector<int> TravessinMysteryConfig::SelectReels(std::vector<int> candidates, bool hasActivated, float roll,
                                                     const std::function<int(int)>& next) const {
  float chance = hasActivated ? ChanceWithActivatedPrize : ChanceWithoutActivatedPrize;
  std::vector<int> chosen;
  if (!(chance > 0) || (roll >= chance && chance < 1)) return chosen;
  while (static_cast<int>(chosen.size()) < MysteryCount && !candidates.empty()) {
    auto at = candidates.begin() + next(static_cast<int>(candidates.size()));
    chosen.push_back(*at);
    candidates.erase(at);
  }
  return chosen;
}

}  // namespace games::travessin
