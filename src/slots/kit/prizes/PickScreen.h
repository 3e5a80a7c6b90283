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

// One of the closed cards that the player can pick, and what it shows when it is opened.
class PickCard : public Component {
 public:
  struct Inside {
    std::string picture, text;  // without a picture the card keeps the one that it has
    std::string light = "";     // the colour of its rays
    std::string words = "";     // explains the picture in a few words, if the card has a text for it
  };
  void OnCreate() override;
  void Close();
  void Allow(bool on) { button->SetInteractable(on); }
  void Stir();                                               // a small movement that invites the player to pick
  Tween Open(const Inside& inside, const std::string& how);  // `how`: the animation, such as "open" or "missed"
  Routine CoTurn(Inside inside);                             // turns the card over, and shows this on its other side
  Routine CoTurnBack() { return CoTurn({closed, ""}); }
  void Celebrate() { motion->Play("win"); }
  void Miss() { motion->Play("missed"); }
  void FloatTo(Vec2 place, float seconds);

  Event<PickCard*> Tapped;

 private:
  void Show(const Inside& inside);

  Ref<Button> button = field("button");
  Ref<Image> image = field("image"), rays = field("rays");
  Ref<Text> text = field("text"), words = field("words");
  // "closed", "stir" while it waits, "open" for the chosen one, "missed" for the others; "fold", "unfold", "win".
  Ref<TweenAnimation> motion = field("motion");
  std::string closed;
  Tween floating;
};

// A screen on which the player opens one or more of the cards that are its children. The casino has already decided
// what they bring, so any card shows the right thing.
//   {"from": "slots/PickScreen", "with": {"game": "wembric", "term": "Wembric_Pick"},
//    "children": [{"from": "slots/PickCard", …}]}
// If something is shown before the player may pick, "intro" is the term of its text, and "readyAfter" says after how
// many seconds cards can be picked. In portrait the cards are laid out in rows within "room". A game that lays them out
// itself sets "fillsPortrait" to false.
class PickScreen : public Component, public IPickGameImplementing {
 public:
  // For a screen on which one card is picked.
  struct Draw {
    PickCard::Inside won;                  // what the picked card shows
    std::vector<PickCard::Inside> others;  // what the other cards show; any further cards stay closed
    std::string message, sound;            // tell the result
    bool comesForward = false;             // the picked card moves to the middle, and the others leave
    std::string motion = "open";           // the animation of the picked card
    std::string opening = "";              // a picture that the card shows until the result is told
  };
  // For a screen on which several cards are picked. Each shows the next prize of the list, and then the game is over.
  struct Row {
    struct Reveal {
      PickCard::Inside inside;
      bool wins = false;  // this card celebrates in the end
    };
    std::vector<Reveal> reveals;  // if there are fewer cards, the rest is left out
    std::string message, sound;   // tell the result
    std::string question = "";    // a term that replaces the screen's own words for this time
  };
  void OnStart() override;
  Routine CoPlay(Draw draw);
  Routine CoPlay(Row row);
  void Close();
  int ItemsCount() const override { return static_cast<int>(cards.size() - taken.size()); }  // closed cards
  void PickItem(int indexItem) override;                                                     // counts closed cards only
  // Where the first picked card is on the screen, or the second and so on.
  Vec2 PickedPlace(int which = 1) const {
    return which > std::ssize(taken) ? Vec2{} : taken[static_cast<size_t>(which - 1)]->Host()->WorldCenter();
  }
  Event<int> Revealed;  // how many cards are open now

 private:
  void FillPortrait();
  std::vector<RectTransform> In(const RectTransform& room) const;         // lays out the cards and the text above them
  std::vector<RectTransform> Below(float top, RectTransform room) const;  // the same, with the text below this height
  Routine CoWait(float seconds);
  // Opens the screen; the player may pick so many cards. `question` is a term in place of `term`.
  Routine CoBegin(size_t count, std::string question = "");
  Routine CoTake(size_t count);  // waits until so many cards are picked
  Routine CoStir();              // moves closed cards now and then, until all picks are made
  bool IsOver() const { return taken.size() >= allowed; }
  void Tap(PickCard* card);
  void Show(bool on);
  void End();  // after the result was told

  Asset<GameSounds> game = field("game");
  Ref<CanvasGroup> screen = field("screen");
  Ref<TweenAnimation> motion = field("motion");  // "show", "hide"; "mix" or "mixPortrait" shuffles the cards
  Ref<Text> words = field("words");
  std::string term = field("term"), intro = field("intro");
  std::string opening = field("opening", "Screen_Change");  // the sound with which it opens
  float readyAfter = field("readyAfter", 0.5f);             // seconds until cards can be picked
  // The pauses while closed cards move: between one card and the next, and before they begin again.
  float stirStep = field("stirStep", 0.12f), stirPause = field("stirPause", 1.0f);
  float openTime = field("openTime", 0.5f), resultTime = field("resultTime", 1.6f);
  // `winPause` follows the last pick. Then the winning cards celebrate for `winTime`.
  float winPause = field("winPause", 1.0f), winTime = field("winTime", 2.0f);
  bool turnsBack = field("turnsBack", false);          // cards are closed again before the screen closes
  bool keepsRealTime = field("keepsRealTime", false);  // the turbo mode doesn't shorten the result

  bool fillsPortrait = field("fillsPortrait", true);
  Json room = raw("room"), shortRoom = raw("shortRoom");  // rects; `shortRoom` is for short phones (`PortraitLayout`)

  Ref<play::ITurboGameAbTestPopupController> speed;
  std::vector<PickCard*> cards, taken;
  size_t allowed = 1;
  bool isAway = false;  // nobody tapped, and the last card opened by itself
};

}  // namespace slots
