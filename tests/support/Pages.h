#pragma once
#include <string>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// A navigator that only remembers where the player was sent.
struct FakePlace : IPage, ISubPage {
  PageId page = PageId::GameSelector;
  SubPageId subPage{};
  PageId PageIdentifier() const override { return page; }
  SubPageId SubPage() const override { return subPage; }
  PageId ParentPage() const override { return {}; }
  TypePage Type() const override { return TypePage::Default; }
  ISubPage* TryActivateSubPage(SubPageId, const Param&) override { return nullptr; }
  ISubPage* TryActivateMainSubPage() override { return nullptr; }
  void UpdateSubpagesList() override {}
  SubPageId BackPage() const override { return {}; }
  bool IsMainSubPage() const override { return false; }
  bool IsActive() const override { return true; }
  void Activate(const Param&) override {}
  void Deactivate() override {}
};

struct FakePages : Owner, IPageNavigator {
  FakePlace place;
  FakePages() { ControllersManager::Instance().AddController(this); }
  PageId CurrentPageId() const override { return place.page; }
  SubPageId CurrentSubPageId() const override { return place.subPage; }
  IPage* CurrentOverlappedPage() const override { return nullptr; }
  bool IsLocked() const override { return false; }
  std::string went;  // "Profile({...}) "
  void ActivatePage(PageId page, const Param& param = {}, bool = false) override {
    went += NameOf(page) + (param.Empty() ? "" : "(" + param.Or(std::string("?")) + ")") + " ";
    place.page = page;
    PageChanged.Raise(&place);
  }
  void ActivatePageWithoutHistory(PageId page, const Param& param) override { ActivatePage(page, param); }
  void ReturnPreviousPage() override {}
  bool TryActivateSubPage(SubPageId subPage, const Param& = {}, bool = false) override {
    place.subPage = subPage;
    SubPageChanged.Raise(&place);
    return true;
  }
  bool TryActivateMainSubPage() override { return false; }
  void DeactivateSubPage() override {}
  bool IsCurrentPageActive() const override { return true; }
};

}  // namespace shell
