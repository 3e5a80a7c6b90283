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

// What stands below a carousel and turns its panels.
namespace shell {

class PagesCarousel;

NAMED_ENUM(NavCarouselButtonType, NextButton = 0, PrevButton = 1, GoToPageButton = 2, GoToGlobalPageButton = 3)

// Gone while there is no panel on its side, unless it stays. "pageId": the panel it leads to; "globalPageId": the page.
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

// A row of dots, one for each panel that the steps reach. A tap on a dot that is a button shows its panel.
class NavCarouselIndicators : public Component {
 public:
  void OnStart() override;

 private:
  void Fill(int amount);
  void OnPageChanged(int index);
  Template indicator = field("indicator");
  std::vector<Ref<IActivatable>> indicators;
};

// One dot: a picture while its panel shows, another otherwise.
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

// On the carousel: the panels follow the finger, and the next one comes in from its side. `panels` holds them all.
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
