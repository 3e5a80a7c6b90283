#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace play {
class BetView;
}
namespace slots {

// How a plate shows one kind of prize; what is left out is as usual.
struct PlateFace {
  std::string picture = field("picture"), board = field("board");  // in place of the text; behind it
  std::string name = field("name");                                // a term: what it is, in a word
  std::string style = field("style");                              // of the text
  bool withText = field("withText", false);                        // beside the picture
};

// Stands above a reel and says what can be won there.
class ReelPlate : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& text, const PlateFace& face, const std::string& worth);  // the last in place of its name
  Routine CoChange(std::function<void()> behind, bool staysEmpty);  // what it shows changes while it is hidden
  void Celebrate();                                                 // it is won, and stays lit
  void Rest();
  void Reset(bool isEmpty);  // at once
  bool IsEmpty() const { return isEmpty; }
  Vec2 Place() const { return Host()->WorldCenter(); }

 private:
  bool HasShutter() const { return motion->Has("close"); }

  Ref<CanvasGroup> body = field("body");
  Ref<Image> board = field("board"), icon = field("icon");
  Ref<Component> light = field("light");  // while it is won
  Ref<Text> value = field("value"), name = field("name");
  // "away" and "come"; or "close" and "open": a shutter, which stays closed if there is no prize. "win" when it is won.
  Ref<TweenAnimation> motion = field("motion");
  std::string usualBoard, usualStyle = field("usualStyle", "money");
  float apart = field("apart", 34.0f);  // picture and text, from the middle, where a plate has both
  float smaller = field("smaller", 1.0f), higher = field("higher", 0.0f);  // a picture with words below it
  float iconPlace = 0;
  bool isEmpty = true;
};

// The plates over the reels: each spin brings new prizes. How they look stands in game.json, by the name that `Prizes`
// makes of what the casino sends ("MINI", "FG" of "FG|8"; "" is money). Before the first spin they show what may come,
// if there are chances:
//   "plates": {"faces": {"": {"name": "Plates_Prize"}, "FG": {"picture": "games/ID/spins", "withText": true}}, "chances": [{"0.5": 20, "MINI": 1}, …]}
class ReelPlates : public SpinFeature {
 public:
  ReelPlates();
  ~ReelPlates() override;
  void OnCreate() override;
  void OnOpen() override;
  void OnRecover(const LineOutput&) override { Take(true); }
  void OnResult(const LineOutput&) override { Take(false); }
  void OnSpin() override;
  void Stop() override;
  ReelPlate* Of(int reel) const;        // nullptr for reels that have none
  std::string PrizeOn(int reel) const;  // that its plate shows; empty: none
  void Show(const std::vector<std::string>& prizes, bool atOnce);

 protected:
  // By plate, as the casino sends them; "" is none.
  virtual std::vector<std::string> PrizesOf(const LineOutput& result) const = 0;
  void Promise(const std::vector<std::string>& prizes);  // what may come: amounts as of a bet of 1

 private:
  void Take(bool atOnce);  // what the last result has brought
  void OnBet(Decimal now);
  void Write(size_t plate);
  std::string At(const std::string& prize, Decimal bet) const;  // another bet than it was given for

  struct Game {
    struct Plates {
      std::map<std::string, PlateFace> faces = field("faces");
      std::vector<std::vector<std::pair<std::string, int>>> chances = field("chances");  // of one each, in any order
      bool knowsJackpots = field("knowsJackpots");  // the casino pays them by the table in game.json: it stands there
    };
    Plates plates = field("plates");
    Prizes prizes = field("prizes");
  };
  Asset<Game> game = field("game");
  Ref<play::BetView> hud = field("hud");
  std::vector<Ref<ReelPlate>> plates = field("plates");
  int firstReel = field("firstReel", 0);                                                   // that has one
  std::string closingSound = field("closingSound"), openingSound = field("openingSound");  // the sounds of shutters
  std::vector<std::string> shown;
  Decimal givenAt = 1, bet = 1;  // the bet of those amounts, and of now
  LineOutputPtr from;
};

// What plates hold is won, one after the other: the symbol that wins it moves, the plate answers, and its money counts.
// It is one win with the lines. Where that symbol ("winner") stands below a plate without winning it, "inVain" says
// why.
class PlateWins : public SpinFeature {
 public:
  PlateWins() : SpinFeature(When::AfterLines, BigWinGroup::Lines) {}
  Decimal WinAmount(const LineOutput& result) const override;
  std::vector<LineWin> AtRest(const LineOutput& result) const override;  // the symbols that have won them
  Routine CoPlay(LineOutputPtr result) override;

 protected:
  struct Won {
    int reel, cell;    // whose plate, and the place of the symbol that wins it
    Decimal pays = 0;  // 0 for free spins and games
  };
  virtual std::vector<Won> WonIn(const LineOutput& result) const = 0;
  virtual bool IsAnyWon(const LineOutput& result) const { return !WonIn(result).empty(); }  // also by other steps
  void TeachInVain(const LineOutput& result);
  Routine Name(const Won& one) const;  // if it has one
  virtual Routine CoWin(Won one);      // until the plate has answered
  Ref<ReelPlates> plates = field("plates");
  float pause = field("pause", 0.3f), answerTime = field("answerTime", 0.7f), rest = field("rest", 1.0f);

 private:
  int winner = field("winner", -1);
  Ref<Toast> inVain = field("inVain");
};

}  // namespace slots
