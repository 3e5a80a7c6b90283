#pragma once
#include "engine/ui/Button.h"
#include "shell/widgets/PrizeWheel.h"
#include "slots/kit/prizes/PrizeStrip.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/view/SlotBackgroundController.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

// Yssavel, a koala with a sweet tooth in a gym. Lollies on wilds fill her jar and raise a wheel that multiplies;
// stickers on lunch boxes bring more boards, richer rows and richer sweets into the respins.
namespace games::yssavel {
using namespace slots;

constexpr int reels = 5, rows = 3, cells = reels * rows, boards = 4, perks = 3;

struct Spot {
  int board = 0, cell = 0;
  bool operator==(const Spot&) const = default;
};

// What a perk does after a respin: where it goes, the places that light up, and the prizes among them that get better.
struct Upgrade {
  struct Raise : Spot {
    std::string extra, value;
  };
  std::vector<Spot> aims, lit;
  std::vector<Raise> raised;
};

// The boards after a respin, and what the perks make of them. By board, then by place.
struct YssavelRespins {
  using Texts = std::vector<std::vector<std::string>>;
  using Places = std::vector<std::vector<int>>;
  Texts Windowmisc = field("windowmisc"), WindowmiscUpgradeLines = field("windowmisc_upgrade_lines"),
        UpgradeLinesValues = field("upgrade_lines_values");
  Texts WindowmiscUpgradePositions = field("windowmisc_upgrade_positions"),
        SuperUpgradeValues = field("super_upgrade_values");
  Places NewPrizesPos = field("new_prizes_pos"), LinesUpgrade = field("lines_upgrade"),
         UpgradeSymbolId = field("upgrade_symbol_id"), SuperUpgradeSymbolId = field("super_upgrade_symbol_id");
  std::vector<std::string> UpgradeValues = field("upgrade_values");
  std::vector<int> RespinsLeft = field("respins_left");
  std::optional<std::vector<bool>> SuperLinesUpgrade =
      maybe("super_lines_upgrade");  // the boards whose rows all light up
  bool IsSuperSymbols = !raw("super_upgrade_symbol_id").IsNull();

  Upgrade RaisedRows() const;
  Upgrade RaisedPlaces() const;
  const Texts& Last() const {
    return !WindowmiscUpgradePositions.empty() ? WindowmiscUpgradePositions
           : !WindowmiscUpgradeLines.empty()   ? WindowmiscUpgradeLines
                                               : Windowmisc;
  }
};

struct PlayYssavelOutputParam : LineOutput {
  std::string Features = field("features"), PerkConfig = field("perk_config");
  int MultiplierConfig = field("multiplier_collection"), WildMultiplier = field("multiplier", 1);
  std::vector<YssavelRespins> Respins = field("respins");  // the first is what they begin with
  std::optional<LineSpecial> RespinSpecial = maybe("special_respins");
  std::vector<int> GrandWinIds = field("filled_reel_array");  // boards that are full

  PlayYssavelOutputParam();
  int Perk(int number) const;  // so many of its stickers: up to two
  int Boards() const { return std::max(1, std::min(boards, 2 * Perk(0))); }
  std::vector<int> Begins() const;  // with so many respins, by board: each like the first
};

// Somebody else's bonus, shown once more, may lack the bet that it was bought for: then its price tells.
class YssavelSlotView : public LineSlotView {
 protected:
  LineOutputPtr ReadOutput(const Json& output) const override;
};

struct YssavelRules : LineRules {
  bool Awaits(const LineOutput&, int, bool) const override { return false; }
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string> usual) const override;
};

// Three perks, each with room for two stickers. With respins to come each sticker flies to its perk.
class YssavelRespinView : public SpinFeature {
 public:
  YssavelRespinView() : SpinFeature(When::Called) {}
  void OnReelStop(int reel) override;
  void Reset();
  Vec2 PlaceOf(int perk, int slot = 0) const;
  void SetPerks(const PlayYssavelOutputParam& result);
  void Blink(int perk);

 private:
  Routine CoSticker(int perk, Vec2 from);
  void Light(int perk, int slot);
  std::vector<Ref<Image>> slots = field("slots");  // perk by perk
  std::vector<Ref<Object>> icons = field("icons");
  std::string off = field("off"), on = field("on");
  Ref<Object> sky = field("sky");
  Template sticker = field("sticker");
  float trailDuration = field("trailDuration", 0.6f);
  std::array<int, perks> taken{};  // places, also for stickers on their way
};

// Lollies leave their wilds for the jar. It shakes, a wheel comes out, and with each lolly its numbers rise.
class YssavelMultiplierController : public SpinFeature {
 public:
  YssavelMultiplierController() : SpinFeature(When::BeforeLines) {}
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  void Fill(int stickers);
  void Show(int config);
  struct Game {
    std::vector<std::vector<int>> multipliers = field("multipliers");  // of the sectors, by lollies
  };
  Asset<Game> game = field("game");
  Ref<Object> jar = field("jar"), sky = field("sky");
  std::vector<Ref<Image>> lollies = field("lollies");
  Ref<CanvasGroup> screen = field("screen");
  Ref<shell::PrizeWheel> wheel = field("wheel");
  Template lolly = field("lolly");
  float trailDuration = field("trailDuration", 0.6f), wheelScale = field("wheelScale", 0.8f);
  int collected = 0;
};

class YssavelCell : public Component {
 public:
  void Show(const std::string& amount, bool isJackpot = false);  // nothing: it is empty
  void Burst() { motion->Play("burst"); }
  void Count() { motion->Play("count"); }
  Routine CoRaise(std::string extra, std::string value, bool isJackpot);
  void Mark(bool on);
  void Stretch(float times);

 private:
  Ref<Image> sweet = field("sweet"), border = field("border");
  Ref<Text> text = field("text"), added = field("added");
  Ref<Image> jackpot = field("jackpot");  // in place of what is added
  Ref<TweenAnimation> motion = field("motion");
};

// Fifteen places, and one reel beside them that brings their prizes.
class YssavelBoard : public Component {
 public:
  void OnCreate() override;
  YssavelCell* Cell(int place) const { return places.at(static_cast<size_t>(place)); }
  PrizeStrip* Reel() const { return reel; }
  void ShowLeft(int left);
  void Clear();
  void Celebrate(bool on);
  void Rest(bool on);         // no respins are left for it
  void Stretch(float times);  // its places are so many times as high: sums lie below their sweets then

 private:
  Template cell = field("cell");
  Ref<Object> grid = field("grid");
  Ref<PrizeStrip> reel = field("reel");
  std::vector<Ref<Image>> pips = field("pips");
  Ref<Image> light = field("light"), plate = field("plate");
  std::vector<Ref<YssavelCell>> places;
  int shown = 0;
};

class YssavelRespinGame : public SpinFeature {
 public:
  YssavelRespinGame() : SpinFeature(When::WithBonus, Feast::None) {}
  void OnStart() override;
  Decimal Brings(const LineOutput& result) const override {
    return Of<PlayYssavelOutputParam>(result).Respins.empty() ? 0 : Tally::theRest;
  }
  bool IsDue(const LineOutput& result) const override { return !Of<PlayYssavelOutputParam>(result).Respins.empty(); }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  Routine CoOpen(std::shared_ptr<const PlayYssavelOutputParam> result);
  Routine CoRespin(YssavelRespins respin, std::vector<int> before);
  Routine CoPerk(int perk, Upgrade upgrade);
  Routine CoCount(std::shared_ptr<const PlayYssavelOutputParam> result);
  Routine CoTotal(std::shared_ptr<const PlayYssavelOutputParam> result);
  void Place(int count);         // the boards share the place of the reels
  Routine CoEnlarge(int board);  // the last one that still plays has all of it; -1: each has its own again
  void MoveAside(int boards);    // what stands above the reels, so that these have room upright; 0: it comes back
  void ShowSum(const YssavelRespins::Texts& prizes);
  void Write(YssavelCell& cell, const std::string& sent);
  std::pair<std::string, bool> Written(const std::string& sent) const;  // and whether it is a jackpot
  Decimal Worth(const std::string& sent) const;                         // 0 for a jackpot as long as nobody can tell
  void NameJackpots(const PlayYssavelOutputParam& result);

  Asset<PrizeGame> game = field("game");
  Ref<YssavelRespinView> respinView = field("respinView");
  std::vector<Ref<YssavelBoard>> respinContainers = field("respinContainers");
  Ref<CanvasGroup> canvas = field("canvas"), frame = field("frame"), name = field("name");
  Ref<CanvasGroup> sum = field("sum");                             // what all boards are worth so far: slots/PrizeSum
  Ref<SlotBackgroundController> background = field("background");  // the gym in the evening
  std::vector<Ref<Object>> givesWay = field("givesWay"), above = field("above");
  std::vector<Rectangle> home;  // of those above, while they stand aside
  Ref<SlotGamePopup> respinsPopup = field("respinsPopup"), respinsWinPopup = field("respinsWinPopup");
  Ref<SlotGameGrandPopup> grandWinPopup = field("grandWinPopup");
  Ref<Object> sky = field("sky");
  Template sweet = field("sweet"), spark = field("spark");
  float trailDuration = field("trailDuration", 0.5f), spinTime = field("spinTime", 0.7f);
  int active = 1, alone = -1;               // boards that take part; the enlarged one
  std::map<std::string, Decimal> jackpots;  // what each is worth, where that is certain
  Decimal grand = 0;                        // what full boards bring together
  bool isGrandGuess = false;                // it is a sum with jackpots that nobody can tell apart
};

// What a sweet costs, for whoever taps it.
class YssavelButtonController : public Component {
 public:
  void OnStart() override;

 private:
  void OnTap(int cell);
  Ref<LineSlotView> view;
  Ref<SlotGameSecretsAnalytic> secretsAnalytic;
  Template phrase = field("phrase"), button = field("button");
  std::map<int, Ref<Object>> said;  // by cell, as long as it can be read
};

}  // namespace games::yssavel
