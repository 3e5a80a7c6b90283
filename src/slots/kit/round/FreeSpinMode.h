#pragma once
#include <map>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "play/panel/SlotGameSpinCounter.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/view/SlotBackgroundController.h"

namespace slots {

// A series of free spins while it runs: the counter, the background, and the total in the end. A game with several
// kinds says in game.json how each looks and sounds, by the name that its answers give; what a kind leaves out is as
// usual:
//   "freeSpinKinds": {"SFG": {"strips": "SFG_Reels", "music": "Background_Super", "background":
// "games/ID/background_super",
//                      "counter": "TERM above the number, and on the popup", "popup": "TERM in the popup that begins it", "badge": "games/ID/symbols/crown"}}
class FreeSpinMode : public Component {
 public:
  struct Kind {
    std::string strips = field("strips"), music = field("music", "Background_Free_Spins"),
                background = field("background");
    std::string counter = field("counter"), popup = field("popup"), badge = field("badge");
  };

  void OnCreate() override;
  bool IsRunning() const { return isRunning; }
  const Kind& Now() const { return kind; }  // the usual one while none runs
  const std::string& Name() const { return name; }
  Kind Find(const std::string& called) const;
  std::string NameIn(const Json& answer) const;  // one of the game's names, under any of its keys; empty: none

  void Enter(const std::string& called, int spins);  // also when it becomes another kind on its way
  void Become(const std::string& called);            // the running series becomes another kind
  void Count(int left);
  void Leave(bool fades = true);
  void Close();  // at once: the game closes

  const bool follows = field("follows", false);        // it is of the kind that each answer names
  const std::string countSound = field("countSound");  // as a free spin is counted

  bool ShowsTotal() const { return total && total->IsActive(); }
  void ShowTotal(Decimal win);
  void HideTotal();
  // Whether the popup of the total offers another bonus to buy.
  bool OffersMore() const { return total && total->OffersBonus(); }

 private:
  struct Game {  // what it reads of game.json
    std::map<std::string, Kind> freeSpinKinds = field("freeSpinKinds");
  };
  Asset<Game> game = field("game");
  Ref<play::SlotGameSpinCounter> counter = field("counter");
  Ref<Text> title = field("title");       // above the counter
  Ref<Image> badge = field("badge");      // beside it
  Ref<Image> picture = field("picture");  // of the background
  Ref<SlotBackgroundController> background = field("background");
  Ref<SlotGamePopup> total = field("total");

  std::string usualPicture, name;
  Kind kind = Default<Kind>();
  bool isRunning = false;
};

}  // namespace slots
