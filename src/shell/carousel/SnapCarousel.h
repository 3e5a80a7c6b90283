#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"
#include "shell/carousel/PagesCarousel.h"

namespace shell {

// Cards side by side that stay in sight: the one in the middle is the largest and chosen, a swipe or a tap brings
// another there. Its cards are the carousel's panels; dots and arrows are those of any carousel. `shell/SnapCarousel`
// has a row and dots. "distance": between two; "fainter": each step away from the middle.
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
  void Report(const char*) const override {}  // its cards are no panels to read
  // Other cards from now on. What stood in the middle was at `from`: the chosen one comes from there.
  void Arrange(std::vector<ICarouselPage*> cards, int chosen, float from);

 private:
  float Offset(int index) const;  // in cards from the middle; negative: on the left
  void Place();
  void Settle(float speed);
  Object* CardAt(int index) const;

  float distance = field("distance", 300.0f), smaller = field("smaller", 0.18f), smallest = field("smallest", 0.2f),
        fainter = field("fainter", 0.35f);
  bool endless = field("endless", false);
  float place = 0;  // which card stands in the middle; between two while they move
  float dragPlace = 0, dragSpeed = 0;
  bool dragging = false;
  Tween slide;
};

}  // namespace shell
