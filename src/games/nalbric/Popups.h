#pragma once
#include <map>
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/popups/BasicSlotPopup.h"

namespace games::nalbric {
using namespace slots;

// Says for a moment how many free spins there are, on the board of their kind, and closes by itself.
// `Activate(FreeSpins{10, "FS_1"})`.
class NalbricFreeSpinPopup : public BasicSlotPopup {
 public:
  struct FreeSpins {
    int count = 0;
    std::string kind;  // a kind without a board of its own keeps the board of the one before
  };
  void Activate(const Param& spins) override;
  void Deactivate() override;

 private:
  Routine CoShow();

  Ref<Text> counter = field("counter");
  Ref<Image> board = field("board");
  Ref<TweenAnimation> motion = field("motion");                 // "show", "hide"
  std::map<std::string, std::string> boards = field("boards");  // the picture for each kind
  float shown = field("shown", 1.6f);
};

// A window with a text. A tap or the space key closes it: it shrinks, its shade clears, and then it raises `Closed`.
// `Activate("25 BYN")`.
class NalbricPrizeWindow : public BasicSlotPopup {
 public:
  void OnStart() override;
  void Activate(const Param& text) override;
  void FastDeactivate() override;

  Event<> Closed;

 private:
  Routine CoHide();

  Ref<Object> content = field("content");
  Ref<Image> shade = field("shade");
  Ref<Text> text = field("text");
  Ref<Button> button = field("button");
  float hideTime = field("hideTime", 0.8f), shadeAlpha = field("shadeAlpha", 0.7f);
};

}  // namespace games::nalbric
