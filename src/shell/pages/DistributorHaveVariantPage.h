#pragma once
#include <map>
#include <vector>

#include "engine/scene/Component.h"
#include "shell/pages/DefaultPage.h"

namespace shell {

class VariantPage;

// A page that exists in several designs. The casino decides which one this player sees. All calls are passed on to this
// design. If the casino changes it, the new design appears when the page is opened next.
class DistributorHaveVariantPage : public DefaultPage {
 public:
  void OnStart() override;

  core::PageId PageId() const { return pageIdentifier; }
  void SetState(int stateId);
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
  VariantPage* StateFor(int wanted) const;  // or the first design
  std::map<int, Ref<VariantPage>> stateActions;
  Ref<VariantPage> shown;
  int currentState = 0;
};

// The base of a design: its canvas, and its own sub-pages.
class VariantPage : public Component {
 public:
  void OnCreate() override;

  Canvas* DisabledCanvas() const { return disabledCanvas; }
  virtual void Activate(const Param& param);
  void Deactivate();
  std::vector<ISubPage*> SubPages() const;
  ISubPage* TryActivateSubPage(SubPageId subPage) { return TryActivateSubPage(subPage, {}); }
  ISubPage* TryActivateSubPage(SubPageId subPage, const Param& param);
  ISubPage* TryActivateMainSubPage();
  int StateId() const { return stateId; }
  void UpdateSubpagesList();

 protected:
  Ref<Canvas> disabledCanvas = field("disabledCanvas");
  std::vector<Ref<ISubPage>> subPages;

 private:
  int stateId = field("stateId", 0);
};

}  // namespace shell
