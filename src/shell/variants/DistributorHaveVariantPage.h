#pragma once
#include "shell/pages/DefaultPage.h"

namespace shell {

// A page that exists in several designs: the casino says which one this player sees.
class IHaveVariantPage {
 public:
  virtual ~IHaveVariantPage() = default;
  virtual core::PageId PageId() const = 0;
  virtual void SetState(int stateId) = 0;
};

// One design of such a page.
class IPageState {
 public:
  virtual ~IPageState() = default;
  virtual Canvas* DisabledCanvas() const = 0;
  virtual void Activate(const Param& param) = 0;
  virtual std::vector<ISubPage*> SubPages() const = 0;
  virtual ISubPage* TryActivateSubPage(SubPageId subPage) = 0;
  virtual int StateId() const = 0;
  virtual void Deactivate() = 0;
  virtual void UpdateSubpagesList() = 0;
};

// The page itself: everything that is asked of it goes to the design that shows. Another one shows from its next
// opening on.
class DistributorHaveVariantPage : public DefaultPage, public IHaveVariantPage {
 public:
  void OnStart() override;

  core::PageId PageId() const override { return pageIdentifier; }
  void SetState(int stateId) override;
  int CurrentState() const { return currentState; }

  void Activate(const Param& param) override;
  void Deactivate() override;
  using DefaultPage::TryActivateSubPage;
  ISubPage* TryActivateSubPage(SubPageId subPage, const Param& param) override;
  ISubPage* TryActivateMainSubPage() override;
  void UpdateSubpagesList() override;

  Event<int> StateChanged;

 private:
  void CollectStates();
  IPageState* StateFor(int wanted) const;  // or the first design
  std::map<int, Ref<IPageState>> stateActions;
  Ref<IPageState> shown;
  int currentState = 0;
};

// The base of a design: its canvas, and its own sub-pages. Data: "stateId", "disabledCanvas".
class VariantPage : public Component, public IPageState {
 public:
  void OnCreate() override;

  Canvas* DisabledCanvas() const override { return disabledCanvas; }
  void Activate(const Param& param) override;
  void Deactivate() override;
  std::vector<ISubPage*> SubPages() const override;
  ISubPage* TryActivateSubPage(SubPageId subPage) override { return TryActivateSubPage(subPage, {}); }
  ISubPage* TryActivateSubPage(SubPageId subPage, const Param& param);
  ISubPage* TryActivateMainSubPage();
  int StateId() const override { return stateId; }
  void UpdateSubpagesList() override;

 protected:
  Ref<Canvas> disabledCanvas = field("disabledCanvas");
  std::vector<Ref<ISubPage>> subPages;

 private:
  int stateId = field("stateId", 0);
};

}  // namespace shell
