#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/prizes/Walker.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

// Rosvarin, a day at the beach. Twenty stones lie around the reels, and somebody walks over them: as many as the
// buckets say, and he wins what lies on the one where he stops.
namespace games::rosvarin {
using namespace slots;

using Board = std::vector<std::string>;  // of each stone: "Credits|2.50", "Chance", "FG|3|Im_here"
constexpr int stones = 20, boards = 3;

struct RosvarinMapsInfo {  // free spins: one board for each bucket that moves him
  struct One {
    Board Map;
    std::vector<int> Upgraded;      // stones that it pays, and that are worth more afterwards
    std::vector<Decimal> Upgrades;  // so much
    Decimal Total = 0;              // won by then, in the whole series
  };
  std::vector<One> Walks;
  Board RecoverMap = field("recovery_map");
  RosvarinMapsInfo();
};

struct PlayRosvarinOutputParam : LineOutput {
  Board Map = field("Map"), InitFgMap = field("init_fg_Map");
  RosvarinMapsInfo MapsInfo = field("Maps_info");
  Decimal SumCredits = field("sum_credits");
  int Steps = field("n_steps"), FsTriggered = field("fs_triggered"), ChancePos = field("chance_pos");
  std::vector<std::string> ScatterScen = field("scatter_scen");
  PlayRosvarinOutputParam();

  std::vector<const Board*> Walks() const;  // the board after each
  bool Moves(int cell) const {
    return cell >= 0 && static_cast<size_t>(cell) < WindowMisc.size() && !WindowMisc[cell].empty();
  }
  std::string Chance() const;  // what it has brought, as the panel calls it
};

// The stones, what lies on them, and who walks.
class RosvarinMap : public SpinFeature {
 public:
  void OnCreate() override;
  void OnBet(Decimal bet) override;
  void OnOpen() override;
  void OnRecover(const LineOutput& result) override;
  void OnSpin() override;
  void OnResult(const LineOutput&) override { isAnswered = true; }
  void OnFreeSpins(bool runs) override;
  void Stop() override;
  void Show(const Board& board, bool isFast = false);
  Routine CoUpgrade(int stone, Decimal credits);  // it says by how much, then what it is worth
  int StepsTo(int stone) const { return token->StepsTo(stone); }
  int CurrentCardIndex() const { return token->At(); }
  Decimal CreditsOn(int stone) const { return stone >= 0 && stone < stones ? cards[stone].credits : 0; }
  Routine CoWalk(int steps, std::function<void(int)> left);
  Routine CoMoveFrame(std::vector<int> over, int target, bool teases);
  void Pulse(int stone);
  void Pay(int stone, Object* panel);  // what lies there flies to the panel that counts it, and the stone stays lit
  // A chance and the three stones that belong to it have one colour. `only`: those of this one.
  void ShowGroups(bool on, int only = -1);

  static int Marked(const Board& board);  // where he stops; -1: nowhere
  static std::string KindOf(const std::string& text) { return text.substr(0, text.find('|')); }

 private:
  struct Card {
    Ref<Object> object;
    Ref<Text> label;
    Ref<Image> picture, ring;
    Decimal credits;  // at the present bet
    double bets = 0;  // so many of them, which no rounding changes
  };
  void Arrange();           // around the reels, as tall as they are now
  void MakeRoom();          // on the stone on which he sits
  void SetRandomCredits();  // only to look at
  void Write(Card& card, const std::string& kind, Decimal value, bool isFast);
  void OnPlayerClick();
  void OnReelStopping(int reel);
  bool isAnswered = false;  // this spin; a refused one comes to rest without
  Vec2 PlaceOf(int stone) const { return cards[stone].object->Rect().position; }

  Template card = field("card");
  Ref<Walker> token = field("token");
  Ref<Object> frame = field("frame"), beach = field("beach");  // below all stones
  Ref<Image> playerIcon = field("playerIcon");
  std::vector<std::string> playerIcons = field("playerIcons");
  struct Game {                                 // what it reads of game.json
    Json probabilities = raw("probabilities");  // of what lies there to look at, in hundredths of the bet
  };
  Asset<Game> game = field("game");
  std::vector<Card> cards;
  int currentIconIndex = 0;
  Decimal shownBet = 0;
};

// What a chance brings: all that it may be rolls by, and one stops in the middle.
class RosvarinChanceOnMap : public Component {
 public:
  Routine CoReveal(std::string outcome, Decimal pays);  // `pays`: what it says with the outcome; 0: nothing yet
  void Deactivate();

 private:
  void Roll(float to);

  Ref<CanvasGroup> panel = field("panel");
  Ref<Object> sectors = field("sectors");  // by their names
  Ref<Text> sum = field("sum");
  float step = field("step", 84.0f), rollTime = field("rollTime", 1.5f);
};

struct RosvarinRules : LineRules {
  bool HasAnticipation(const LineOutput&, int, bool usual) const override { return usual && !View()->IsFreeSpins(); }
  // The fourth may turn longer, too, but in no light: only the last one is made much of.
  int Next(const LineOutput&, int reel) const override { return reel == 2 ? -1 : reel + 1; }
  // A bucket tells nothing before its turn.
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override {
    return std::vector<std::string>(output.Window.size());
  }
};

// After the lines: the buckets tell how far, he walks, and what lies there is paid. In free spins one bucket after the
// other.
class RosvarinMapGame : public CellStep {
 public:
  RosvarinMapGame() : CellStep(When::AfterLines, BigWinGroup::Lines) {}
  Decimal WinAmount(const LineOutput& result) const override;
  void OnSpin() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  using Result = PlayRosvarinOutputParam;
  Routine CoWalk(std::shared_ptr<const Result> play, Board board, std::vector<int> buckets);
  Routine CoCheckPrize(std::shared_ptr<const Result> play, Board board, int walk);
  Routine CoShowCredits(std::vector<int> paid);

  Ref<RosvarinMap> map = field("map");
  Ref<RosvarinChanceOnMap> chanceOnMap = field("chanceOnMap");
  Ref<Object> panel = field("panel");
  Ref<Toast> toast = field("toast");  // why so many stones pay, and what becomes of them
  float cardAnimDelay = field("cardAnimDelay", 0.8f), creditsAnimDelay = field("creditsAnimDelay", 0.7f);
};

}  // namespace games::rosvarin
