#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"
#include "shell/carousel/PagesCarousel.h"

namespace shell {

// A carousel of cards that are all visible side by side. The one in the middle is larger, and is the chosen one. A
// swipe or a tap brings another there. The template `shell/SnapCarousel` also has dots. "distance": between two cards;
// "fainter": how much cards fade with each step from the middle; "oneByOne": a flick moves one card, however long it
// is, as for large cards that are read.
class SnapCarousel : public PagesCarousel, public IDrag, public IPointerClick {
 public:
  void Init() override;
  void OnLateFrame() override;

  bool Takes() const override { return PageAmount() > 1; }
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;

 protected:
  int Beside(int way) const override;
  void ActivatePage() override;
  void Report(const char*) const override {}  // not needed for cards
  // Replaces all cards. The chosen card moves to the middle from the place `from`.
  void Arrange(std::vector<ICarouselPage*> cards, int chosen, float from);

 private:
  float Offset(int index) const;  // how many cards from the middle; negative on the left
  void Place();
  Object* CardAt(int index) const;

  float distance = field("distance", 300.0f), smaller = field("smaller", 0.18f), smallest = field("smallest", 0.2f),
        fainter = field("fainter", 0.35f);
  bool endless = field("endless", false), oneByOne = field("oneByOne", false);
  float place = 0;                                 // the card in the middle; a value between two cards while they move
  float dragPlace = 0, dragSpeed = 0, chosen = 0;  // `chosen`: the place of the card that was chosen as the drag began
  double dragStart = 0;
  bool dragging = false;
  Tween slide;
};

}  // namespace shell
