#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "shell/pages/PageElements.h"

namespace shell {

// The contents of a tab. The tab provides the canvas. If the contents are shown before there is a canvas, they appear
// as soon as it is set.
class SubPageWithTab : public Component {
 public:
  virtual void Deactivate() { Show(false); }
  virtual void Activate(const Param&) { Show(true); }
  virtual void Init(Canvas* own);
  virtual void SetData(const Param&) {}
  bool IsOpen() const { return isOpen; }

  Event<SubPageWithTab*> TabDataLoaded;

 protected:
  void RaiseOnLoadDataTab(SubPageWithTab* tab) { TabDataLoaded.Raise(tab); }
  void Show(bool on);
  Ref<Canvas> canvas;

 private:
  bool isOpen = false;
};

// The same for contents that are a sub-page, which the page navigator shows.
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

  Event<bool, DefaultSubPageWithTab*> TabStateChanged;

 protected:
  SubPageId subPage = field("subPage"), backPage = field("backPage");
  bool isMainSubPage = field("isMainSubPage", false);
  bool isActive = false;
  PageElements elements;

 private:
  void Switch(bool on);
};

}  // namespace shell
