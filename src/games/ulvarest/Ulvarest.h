#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "slots/kit/prizes/PrizeGames.h"
#include "slots/kit/round/LineSlotView.h"

// Ulvarest: lamps open small games of their own, each with its treasures. Mirravel is the same game in another dress.
namespace games::ulvarest {
using namespace slots;

struct UlvarestBonusWinningLine {
  int Symb = field("symb"), Degree = field("deg"), WildMult = field("wild_mult");
  Decimal Win = field("win");
};

struct UlvarestBonusSpinData {
  std::vector<int> Window = field("window");
  std::vector<std::string> WindowMisc = field("windowmisc");
  std::optional<UlvarestBonusWinningLine> LineWin = maybe("line_win");
  Decimal CumulWin = field("cumul_win");  // what the round has won up to this spin
};

struct UlvarestBonus {
  std::vector<std::vector<int>> Pos = field("pos");  // cells of the lamps, by their kind
  std::vector<int> BonusTypeCount = field("bonus_type_count");
};

struct PlayUlvarestOutputParam : LineOutput {
  std::vector<int> NumberBg = field(Mode == "FG" ? "number_fg" : "number_bg");  // for each reel the number of its strip
  std::vector<std::vector<UlvarestBonusSpinData>> BonusSpins = field("bonus_spins");
  std::optional<UlvarestBonus> Bonus = maybe("bonus");
  Decimal BonusWin = 0;

  PlayUlvarestOutputParam();
  bool HasBonus() const override { return Special || Bonus; }
};

// The casino chooses a strip for each reel, in each spin.
class UlvarestRules : public LineRules {
  std::vector<float> Stops(const LineOutput& output, std::vector<float> usual) const override;
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override;
};

// Draws winning genies that are above one another on a reel as one large genie.
class UlvarestGenies : public SpinFeature {
 public:
  UlvarestGenies() : SpinFeature(When::WithLines) {}
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  int symbol = field("symbol", 1);
  std::vector<Ref<Image>> stacks = field("stacks");  // the large genie of each reel
  std::string picture = field("picture");            // how its pictures' names begin: "genie_" if they are "genie_2"…
};

// One of the lamps beside the reels, with the number of spins that its game has.
struct UlvarestTopReelPrizeItem {
  Ref<Image> icon = field("icon");
  Ref<Text> spins = field("spins");
};

struct UlvarestPayLineItem {
  Ref<Image> icon = field("icon");
  Ref<Text> text = field("text");
};

class UlvarestPrizeGames : public PrizeGames {
 public:
  Decimal WinAmount(const LineOutput& output) const override { return Of<PlayUlvarestOutputParam>(output).BonusWin; }

 protected:
  std::vector<WonGame> GamesOf(const LineOutput& output) const override;
  Routine CoSelect(WonGame game) override;
  PrizeSpin StartOf(const WonGame& game) const override { return {.window = treasures.at(game.kind)}; }
  Routine CoBegin(WonGame game) override;
  void ShowCount(const WonGame& game, int number) override;
  void OnClose() override;

 private:
  void ShowItem(size_t item, const std::string& text);
  std::vector<UlvarestTopReelPrizeItem> items = field("items");
  std::vector<UlvarestPayLineItem> pays = field("pays");
  std::map<std::string, std::vector<int>> treasures = field("treasures");  // the symbols of each game
};

}  // namespace games::ulvarest
