#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "shell/buttons/BackButtons.h"

namespace engine {
class CanvasGroup;
}

// Arrows, dots and swipes that change the panel of a carousel.
namespace shell {

class PagesCarousel;

NAMED_ENUM(NavCarouselButtonType, NextButton = 0, PrevButton = 1, GoToPageButton = 2, GoToGlobalPageButton = 3)

// An arrow of a carousel. It is hidden if there is no panel on its side. "pageId": the panel to which it leads;
// "globalPageId": the page.
class NavCarouselButton : public ClickComponent {
 public:
  void OnStart() override;

 protected:
  void OnClick() override;

 private:
  void OnPageChanged(int index);
  NavCarouselButtonType buttonType = field("buttonType", NavCarouselButtonType::NextButton);
  int pageId = field("pageId", 0);
  PageId globalPageId = field("globalPageId");
  bool stayVisible = field("stayVisible", false);
  Ref<PagesCarousel> carousel;
};

// A row of dots, one for each panel. A tap on a dot shows its panel, if the dot is a button.
class NavCarouselIndicators : public Component {
 public:
  void OnStart() override;

 private:
  void Fill(int amount);
  void OnPageChanged(int index);
  Template indicator = field("indicator");
  std::vector<Ref<IActivatable>> indicators;
};

// A dot. It has another picture while its panel is visible.
class NavIndicator : public Component, public IActivatable {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override { Show(true); }
  void Deactivate() override { Show(false); }

 private:
  void Show(bool on);
  Ref<Object> defaulImage = field("defaulImage"), activeImage = field("activeImage");
  bool isActive = false;
};

// Lets the player change panels by swiping. Add it to the carousel. `panels` is the parent of all panels.
class CarouselSwipe : public Component, public IDrag {
 public:
  void OnStart() override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;

 private:
  void OnPageChanged(int index);
  void SlideIn(float from);
  Ref<CanvasGroup> panels = field("panels");
  float turnDistance = field("turnDistance", 70.0f), slideDistance = field("slideDistance", 160.0f);
  Ref<PagesCarousel> carousel;
  Tween slide, fade;
  int shown = 0;
};

}  // namespace shell
