#pragma once
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "play/interfaces/SlotPopupInterfaces.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/kit/round/SlotSounds.h"

namespace slots {

// One of several closed things, and what shows once it is open.
class PickCard : public Component {
 public:
  struct Inside {
    std::string picture, text;  // without a picture it looks as before
    std::string light = "";     // the colour of its rays
  };
  void OnCreate() override;
  void Close();
  void Allow(bool on) { button->SetInteractable(on); }
  void Stir();
  Tween Open(const Inside& inside, const std::string& how);
  Routine CoTurn(Inside inside);  // it folds, and shows this as it unfolds
  Routine CoTurnBack() { return CoTurn({closed, ""}); }
  void Celebrate() { motion->Play("win"); }
  void Miss() { motion->Play("missed"); }
  void FloatTo(Vec2 place, float seconds);

  Event<PickCard*> Tapped;

 private:
  Ref<Button> button = field("button");
  Ref<Image> image = field("image"), rays = field("rays");
  Ref<Text> text = field("text");
  // "closed", "stir" while it waits, "open" for the chosen one, "missed" for the others; "fold", "unfold", "win".
  Ref<TweenAnimation> motion = field("motion");
  std::string closed;
  Tween floating;
};

// The player opens one of the cards below it: any of them holds what the casino has drawn.
//   {"from": "slots/PickScreen", "with": {"game": "wembric", "term": "Wembric_Pick"}, "children": [{"from":
//   "slots/PickCard", …}]}
// One that shows something before the cards can be taken says so in "intro", and when they are in "readyAfter". While
// the phone stands upright they fill the "room" of its screen in rows; a game with places of its own says
// "fillsPortrait": false.
class PickScreen : public Component, public IPickGameImplementing {
 public:
  struct Draw {
    PickCard::Inside won;
    std::vector<PickCard::Inside> others;  // for the cards that stay; those without one stay closed
    std::string message, sound;            // of the result
    bool comesForward = false;             // the one that is taken floats to the middle, and the others leave
    std::string motion = "open";           // of the taken one
    std::string opening = "";              // its picture until the result is said; without one it shows at once
  };
  // Several, one after the other: each card that the player takes shows the next prize, until the list is over.
  struct Row {
    struct Reveal {
      PickCard::Inside inside;
      bool wins = false;  // it moves in the end
    };
    std::vector<Reveal> reveals;  // without cards left the rest is dropped
    std::string message, sound;   // of the result
  };
  void OnStart() override;
  Routine CoPlay(Draw draw);
  Routine CoPlay(Row row);
  void Close();
  int ItemsCount() const override { return static_cast<int>(cards.size() - taken.size()); }  // that are closed
  void PickItem(int indexItem) override;                                                     // of those
  // Of the first that was taken, the second and so on.
  Vec2 PickedPlace(int which = 1) const {
    return which > std::ssize(taken) ? Vec2{} : taken[static_cast<size_t>(which - 1)]->Host()->WorldCenter();
  }
  Event<int> Revealed;  // so many of the row lie open

 private:
  void FillPortrait();
  std::vector<RectTransform> In(const RectTransform& room) const;         // the cards, and the words above them
  std::vector<RectTransform> Below(float top, RectTransform room) const;  // the same, with no word above this height
  Routine CoWait(float seconds);
  Routine CoBegin(size_t count);  // so many may be taken
  Routine CoTake(size_t count);   // until so many are
  Routine CoStir();               // until all are taken that may be
  bool IsOver() const { return taken.size() >= allowed; }
  void Tap(PickCard* card);
  void Show(bool on);
  void End();  // all is told

  Asset<GameSounds> game = field("game");
  Ref<CanvasGroup> screen = field("screen");
  Ref<TweenAnimation> motion = field("motion");  // "show", "hide"; "mix" or "mixPortrait" where the cards change places
  Ref<Text> words = field("words");
  std::string term = field("term"), intro = field("intro");
  float readyAfter = field("readyAfter", 0.5f);  // taps count from then on
  float idleTimeout =
      field("idleTimeout", 8.0f);  // then a card opens by itself, and the next ones of a row soon after it
  // From one card to the next; from wave to wave.
  float stirStep = field("stirStep", 0.12f), stirPause = field("stirPause", 1.0f);
  float openTime = field("openTime", 0.5f), resultTime = field("resultTime", 1.6f);
  // After the last of a row; while those that won move.
  float winPause = field("winPause", 1.0f), winTime = field("winTime", 2.0f);
  bool turnsBack = field("turnsBack", false);          // a row is closed again before it goes
  bool keepsRealTime = field("keepsRealTime", false);  // the result shows as long in the turbo mode

  bool fillsPortrait = field("fillsPortrait", true);
  Json room = raw("room"), shortRoom = raw("shortRoom");  // rects; the second as `PortraitLayout` means it

  Ref<play::ITurboGameAbTestPopupController> speed;  // where the screen ends a feature
  std::vector<PickCard*> cards, taken;
  size_t allowed = 1;
  bool isAway = false;  // the last card opened by itself
};

}  // namespace slots
