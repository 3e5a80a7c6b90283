#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Action.h"
#include "engine/ui/Canvas.h"
#include "shell/pages/PageElements.h"

namespace shell {

// A part of a page. Only one sub-page of a page is visible at a time.
class DefaultSubPage : public Component, public ISubPage {
 public:
  void OnCreate() override;

  SubPageId SubPage() const override { return subPage; }
  SubPageId BackPage() const override { return backPage; }
  bool IsMainSubPage() const override { return isMainSubPage; }
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;

  Event<> Activated;
  Event<> Deactivated;  // raised by each `Deactivate`, also if it was hidden already

 protected:
  virtual void ChangeStatePage();

  SubPageId subPage = field("subPage");
  SubPageId backPage = field("backPage");
  bool isMainSubPage = field("isMainSubPage", false);
  Ref<Canvas> disabledCanvas = field("disabledCanvas");
  PageElements elements;
  bool isActive = false;

 private:
  Actions onActivated = field("onActivated"), onDeactivated = field("onDeactivated");
};

}  // namespace shell
