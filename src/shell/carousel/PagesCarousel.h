#pragma once
#include <vector>

#include "core/IActivatable.h"
#include "engine/scene/Component.h"

namespace engine {
class Canvas;
}

namespace shell {

// A panel of a carousel.
class ICarouselPage : public IActivatable {};

// What must be true for a panel to show.
class IPageRequirement {
 public:
  virtual ~IPageRequirement() = default;
  virtual bool IsPageSuitable() const = 0;
};

// Shows one of several panels inside a page. They are lighter than sub-pages: the page navigator knows nothing of them.
class PagesCarousel : public Component {
 public:
  void OnCreate() override { Init(); }
  virtual void Init();  // with the panels that stand below now, from the first

  void NextPage() { Step(1, "next"); }
  void PrevPage() { Step(-1, "prev"); }
  void GoToPage(int index);
  int CurrentPageIndex() const { return currentPageIndex; }
  int PageAmount() const { return static_cast<int>(pages.size()); }
  int GetPageIndex(const ICarouselPage* page) const;  // -1: it is none of them
  bool CanStep(int way) const { return Beside(way) != currentPageIndex; }

  // Passed over by steps, until it is included again.
  void ExcludePage(int index);
  void IncludePage(int index);
  bool IsExcluded(int index) const;
  void CheckExcludedIds();  // leaves a panel that was excluded meanwhile

  Event<int> PageChanges;  // the one that shows now

 protected:
  virtual int Beside(int way) const;  // where a step leads; where we are when there is nothing on that side
  void Take(std::vector<ICarouselPage*> panels, int shown);
  void Show(int index, const char* action);
  virtual void ActivatePage();
  virtual void Report(const char* action) const;

  std::vector<Ref<ICarouselPage>> pages;
  int currentPageIndex = 0;

 private:
  void Step(int way, const char* action);
  std::vector<int> excludedPages;
};

// Shows only the panels that suit. When that may have changed, `Init` must be called again.
class FilteredPagesCarousel : public PagesCarousel {
 public:
  void OnCreate() override {}
  void Init() override;
  void SetRequirement(const IPageRequirement* requirement) { pageRequirement = requirement; }

 private:
  const IPageRequirement* pageRequirement = nullptr;
};

// Leaves out the panels that are marked as hidden, and keeps the present one.
class PagesHideableCarousel : public PagesCarousel {
 public:
  void Init() override;
};

// A panel whose canvas is on only while it is shown.
class DefaultCarouselPage : public Component, public ICarouselPage {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override { Show(true); }
  void Deactivate() override { Show(false); }

 protected:
  void Show(bool on);
  bool isActive = false;
};

class DefaultFilteringCarouselPage : public DefaultCarouselPage {
 public:
  bool MatchesRequirements(const IPageRequirement& requirement) const { return requirement.IsPageSuitable() == isMach; }

 private:
  bool isMach = field("isMach", false);
};

class HideableCarouselPage : public DefaultCarouselPage {
 public:
  bool Hide() const { return hide; }
  void SetHide(bool on);  // the carousel leaves it out from its next `Init` on

 private:
  bool hide = field("hide", false);
};

}  // namespace shell
