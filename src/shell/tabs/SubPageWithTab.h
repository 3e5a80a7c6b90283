#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "shell/pages/PageElements.h"

namespace shell {

// What a tab shows. Its tab brings the canvas; who asks for the contents before that sees them as soon as it came.
class SubPageWithTab : public Component {
 public:
  virtual void Deactivate() { Show(false); }
  virtual void Activate(const Param&) { Show(true); }
  virtual void Init(Canvas* own);
  virtual void SetData(const Param&) {}
  bool IsOpen() const { return isOpen; }

  Event<SubPageWithTab*> OnLoadDataTab;

 protected:
  void RaiseOnLoadDataTab(SubPageWithTab* tab) { OnLoadDataTab.Raise(tab); }
  void Show(bool on);
  Ref<Canvas> canvas;

 private:
  bool isOpen = false;
};

// One that is a sub-page of its own, which the page navigator shows.
class DefaultSubPageWithTab : public SubPageWithTab, public ISubPage {
 public:
  void OnCreate() override;

  SubPageId SubPage() const override { return subPage; }
  SubPageId BackPage() const override { return backPage; }
  bool IsMainSubPage() const override { return isMainSubPage; }
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override { Switch(true); }
  void Deactivate() override { Switch(false); }
  virtual void RecycleObjects() {}

  Event<bool, DefaultSubPageWithTab*> OnActiveStateChangedWithTab;

 protected:
  SubPageId subPage = field("subPage"), backPage = field("backPage");
  bool isMainSubPage = field("isMainSubPage", false);
  bool isActive = false;
  PageElements elements;

 private:
  void Switch(bool on);
};

}  // namespace shell
