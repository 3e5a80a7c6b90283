#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "shell/pages/PageElements.h"

namespace shell {

// A page: its canvas is on while it is shown, its objects live all the time. It holds the sub-pages and elements that
// are active below it when it is created.
class DefaultPage : public Component, public IPage {
 public:
  void OnCreate() override;

  PageId PageIdentifier() const override { return pageIdentifier; }
  PageId ParentPage() const override { return parentPage; }
  TypePage Type() const override { return type; }
  bool IsActive() const override { return isActive; }

  void Activate(const Param& param) override;
  void Deactivate() override;
  ISubPage* TryActivateSubPage(SubPageId subPage, const Param& param = {}) override;
  ISubPage* TryActivateMainSubPage() override;
  void UpdateSubpagesList() override;  // for pages whose sub-pages are built later
  virtual void ClearSubpagesList() { subPages.clear(); }

 protected:
  virtual void ChangeStatePage();  // tells the elements; subclasses call it when they want that

  PageId pageIdentifier = field("pageIdentifier");
  PageId parentPage = field("parentPage");
  TypePage type = field("type", TypePage::Default);
  Ref<Canvas> disabledCanvas = field("disabledCanvas");
  PageElements elements;
  std::vector<Ref<ISubPage>> subPages;
  bool isActive = false;
};

}  // namespace shell
