#pragma once
#include "core/IActivatable.h"
#include "engine/scene/Component.h"

namespace engine {
class Canvas;
}

namespace shell {

// A panel of a carousel.
class ICarouselPage : public IActivatable {};

// Shows one of several panels inside a page. They are lighter than sub-pages: the page navigator knows nothing of them.
class PagesCarousel : public Component {
 public:
  void OnCreate() override { Init(); }
  virtual void Init();  // with the panels that stand below now, from the first

  void NextPage() { Step(currentPageIndex + 1, "next"); }
  void PrevPage() { Step(currentPageIndex - 1, "prev"); }
  void GoToPage(int index) { Step(index, "goto"); }
  int CurrentPageIndex() const { return currentPageIndex; }
  int PageAmount() const { return static_cast<int>(pages.size()); }

  Event<int> PageChanges;  // the one that shows now

 private:
  void Step(int index, const char* action);
  void ActivatePage();

  std::vector<Ref<ICarouselPage>> pages;
  int currentPageIndex = 0;
};

// Its canvas is on while it is the panel shown.
class DefaultCarouselPage : public Component, public ICarouselPage {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override { Show(true); }
  void Deactivate() override { Show(false); }

 private:
  void Show(bool on);
  bool isActive = false;
};

}  // namespace shell
