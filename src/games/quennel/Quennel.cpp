// Quennel, a bank at night. Raccoons open the safes over their reels: money, a jackpot, free spins, or the tray of
// coins.
#include "engine/base/Lists.h"
#include "slots/kit/cells/NudgedReels.h"
#include "slots/kit/prizes/JackpotPicks.h"
#include "slots/kit/prizes/ReelPlates.h"

namespace games::quennel {
using namespace slots;
namespace {

constexpr int raccoon = 10;

struct QuennelPrize {
  std::string Type = field("type");
  Decimal Value = field("value");

  int Number() const { return static_cast<int>(Value.ToDouble()); }
  bool IsFreeSpins() const { return Type == "Free Spins"; }
  // This prize as a text that the kit's prizes can read. `jackpots`: their names, by the casino's numbers.
  std::string Text(const std::vector<std::string>& jackpots) const {
    int number = Number();
    if (Type == "Credit") return Value.Text();
    if (Type == "Jackpot") return At(jackpots, number);
    if (IsFreeSpins()) return "FS|" + std::to_string(number);
    if (Type == "JP_Game") return "COINS";
    if (Type != "None") MQLogger::LogError("There is no such prize over a reel: " + Type);
    return "";
  }
};

struct QuennelActivatorPrize {
  int Reel = field("reel"), Pos = field("pos");
  QuennelPrize Prize = field("prize");
  Decimal Win = field("win"), CumulWin = field("cumul_win");
};

struct QuennelJackpotGameData {
  Decimal Win = field("win"), CumulWin = field("cumul_win");
  std::string WinSymb = field("win_symb");
  std::vector<std::string> Order = field("order");
};

struct QuennelNudge {
  // By how many rows each reel moves; above 0 its symbols move up.
  std::vector<int> RambleReels = field("ramble_reels"), NudgesByReels = field("nudges_by_reels");
};

struct PlayQuennelOutputParam : LineOutput {
  std::vector<int> FinalWindow = field("final_window");
  std::vector<QuennelPrize> Prizes = field("prizes");
  std::vector<QuennelNudge> Nudges = field("nudges");
  std::vector<QuennelActivatorPrize> ActivatorImmediatePay = field("activator_immediate_pay");
  std::optional<QuennelActivatorPrize> ActivatorBonusTriggered = maybe("activator_bonus_triggered");
  std::optional<QuennelJackpotGameData> JackpotGame = maybe("JP_Game");

  PlayQuennelOutputParam() {
    if (FinalWindow.size() != Window.size()) FinalWindow = Window;
    // The prize that was paid last has the sum of all.
    if (!ActivatorImmediatePay.empty()) CumulWin = std::max(CumulWin, ActivatorImmediatePay.back().CumulWin);
    if (JackpotGame) CumulWin = std::max(CumulWin, JackpotGame->CumulWin);
    if (!WinsFreeSpins()) return;
    Special = Default<LineSpecial>();
    Special->Symb = raccoon;
    Special->FsWin = ActivatorBonusTriggered->Prize.Number();
  }
  bool WinsFreeSpins() const {
    return !JackpotGame && ActivatorBonusTriggered && ActivatorBonusTriggered->Prize.IsFreeSpins();
  }
  const std::vector<int>& LastWindow() const override { return FinalWindow; }
};

class Doors : public ReelPlates {
 protected:
  std::vector<std::string> PrizesOf(const LineOutput& result) const override {
    std::vector<std::string> texts;
    for (const QuennelPrize& one : Of<PlayQuennelOutputParam>(result).Prizes)
      texts.push_back(one.Text(names->jackpotsByNumber));
    return texts;
  }

 private:
  struct Names {  // what it reads of game.json
    std::vector<std::string> jackpotsByNumber = field("jackpotsByNumber");
  };
  Asset<Names> names = field("game");
};

class Slips : public NudgedReels {
 protected:
  std::vector<Nudge> NudgesOf(const LineOutput& result) const override {
    std::vector<Nudge> slips;
    for (const QuennelNudge& one : Of<PlayQuennelOutputParam>(result).Nudges) {
      Nudge& slip = slips.emplace_back(Nudge{one.RambleReels, {}});
      for (int rows : one.NudgesByReels) slip.rows.push_back(-rows);
    }
    return slips;
  }
};

// Each raccoon opens the safe over its reel. Money pays right after the lines. Free spins and the coin game open just
// before they begin.
class Raccoons : public PlateWins {
 protected:
  std::vector<Won> WonIn(const LineOutput& output) const override {
    const auto& result = Of<PlayQuennelOutputParam>(output);
    std::vector<Won> won;
    const auto& bonus = result.ActivatorBonusTriggered;
    if (when == When::AfterLines)
      for (const QuennelActivatorPrize& one : result.ActivatorImmediatePay) won.push_back({one.Reel, one.Pos, one.Win});
    else if (bonus && (when == When::BeforeFreeSpins ? result.WinsFreeSpins() : result.JackpotGame.has_value()))
      won.push_back({bonus->Reel, bonus->Pos});
    return won;
  }
  bool IsAnyWon(const LineOutput& output) const override {
    const auto& result = Of<PlayQuennelOutputParam>(output);
    return !result.ActivatorImmediatePay.empty() || result.ActivatorBonusTriggered;
  }
};

// The player turns coins, but the casino has decided the order in which they show their jackpots. The last one is the
// third of its kind and wins.
class Coins : public JackpotPicks {
 protected:
  std::optional<Found> FoundIn(const LineOutput& output) const override {
    const auto& game = Of<PlayQuennelOutputParam>(output).JackpotGame;
    if (!game) return std::nullopt;
    Found found{game->Order, game->WinSymb, game->Win};
    found.things.push_back(game->WinSymb);
    return found;
  }
};

const Results::Known<PlayQuennelOutputParam> result("quennel");
const Component::Known<Doors> doors("QuennelDoors");
const Component::Known<Slips> slips("QuennelNudges");
const Component::Known<Raccoons> raccoons("QuennelRaccoons");
const Component::Known<Coins> coins("QuennelCoins");

}  // namespace
}  // namespace games::quennel
