#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/respins/RespinReels.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// A spin of a prize game. The casino has decided it with the spin that won the game.
struct PrizeSpin {
  std::vector<int> window;
  std::vector<std::string> texts;
  std::vector<int> held;  // cells that show theirs while the others turn
  std::vector<int> wins;  // cells
  Decimal win = 0;
  int times = 1;      // by which it was multiplied
  Decimal total = 0;  // of the round, after it
  int left = -1;      // spins, for games that count down to their end; else they count up to it
};

// A prize that was won: a game with spins of its own, or without any an amount.
struct WonGame {
  std::string kind;        // one of the component's "kinds"
  std::vector<int> cells;  // on the reels, of the symbols that won it
  std::vector<PrizeSpin> spins;
  Decimal total = 0;  // of the round, after it
  std::string text;   // beside its name: "x5"
};

// Plays the prizes of a spin one after the other, the games on a small machine in front of the reels. A game overrides
// the steps that are its own, and says what all of them win (`WinAmount`). Each kind says what the machine shows:
//   "kinds": {"FG2": {"title": "Rastivel_FG2", "icon": "games/rastivel/symbols/prize_fg2"}}
// and, where it shall be, what stands behind the reels meanwhile: "background", which shows on "scene".
class PrizeGames : public SpinFeature {
 public:
  PrizeGames() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  Routine CoPlay(LineOutputPtr output) override;
  Routine CoPlayAll(std::vector<WonGame> games);  // one of a kind that isn't known only pays
  void Stop() override;

 protected:
  virtual std::vector<WonGame> GamesOf(const LineOutput&) const { return {}; }
  virtual Routine CoSelect(WonGame game);                // what won it, before it begins
  virtual Routine CoPay(WonGame game);                   // an amount
  virtual PrizeSpin StartOf(const WonGame& game) const;  // what the machine shows before its first spin
  // As it opens; the rest may still be a secret.
  virtual std::string TextOf(const WonGame& game) const { return game.text; }
  virtual Routine CoBegin(WonGame game);  // it is open; what its first spin holds comes to its place
  virtual Routine CoSpin(WonGame game, int number);
  virtual bool TurnsWhole(const PrizeSpin&) const { return false; }  // what is held only comes while all turn
  virtual Routine CoTurning(PrizeSpin spin);                         // until they may land
  virtual Routine CoWin(PrizeSpin spin);
  // What is waited for turns longer, and shines.
  virtual float StopsLater(const PrizeSpin&, int column) const { return 0; }
  virtual void OnLanded(int cell) {}
  virtual void OnClose() {}

  struct Kind {
    std::string title = field("title"), icon = field("icon"), music = field("music", "Background_Free_Spins");
    std::string background = field("background");
    std::string strips = field("strips");  // a set of its own: a strip for each column
  };
  const Kind& KindOf(const WonGame& game) const { return kinds.at(game.kind); }
  virtual void ShowCount(const WonGame& game, int number);
  void Hold(int cell, bool on);

  Asset<SlotGameConfig> config = field("config");  // of the machine
  std::map<std::string, Kind> kinds = field("kinds");
  Ref<RespinReels> reels = field("reels");
  Ref<Component> canvas = field("canvas");
  Ref<TweenAnimation> motion = field("motion");  // "open", "swap", "close"
  Ref<Image> icon = field("icon");
  Ref<Text> title = field("title"), count = field("count"), extra = field("extra");
  Ref<Image> scene = field("scene");
  bool staysOpen = field("staysOpen", true);  // from one game to the next
  std::string musicAfter = field("musicAfter"), stopSound = field("stopSound", "Reel_Stop");
  std::string strip = field("strip", "Prize");  // the set that turns; the first of its strips
  std::vector<int> fillers = field("fillers");  // for cells without a symbol of their own
  Color color = field("color", Color::Parse("#FFD25E"));
  float selectTime = field("selectTime", 1.0f), spinTime = field("spinTime", 1.2f),
        stopDelay = field("stopDelay", 0.3f), winTime = field("winTime", 1.6f), wonPause = field("wonPause", 0.0f),
        pause = field("pause", 0.5f);  // after a spin that won; after each game
  Ref<LineSlotView> view;

 private:
  void Mend(WonGame& game) const;
  // A big one with more to come has its big-win popup at once; the last is told with the sum.
  bool IsSaidAlone(const PrizeSpin& spin) const;
  void LayStrips(const std::string& own);
  Routine CoOpen(WonGame game);
  Routine CoLeave();
  Routine CoAnticipate(int column, float after);
  void OnCellStopped(int cell);
  void ShowScene(const std::string& picture);
  void Hide();
  Decimal wonByAll = 0;
  bool isOpen = false;
  double stopSoundTime = -1;  // when cells were last heard to stop
};

}  // namespace slots
