#include <gtest/gtest.h>

#include "api/GameModule.h"
#include "core/ControllersManager.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "shell/toppanel/TopPanelModel.h"

using namespace shell;

namespace {

struct Place : IPage, ISubPage {
  PageId page = PageId::GameSelector;
  SubPageId subPage = SubPageId::None;
  PageId PageIdentifier() const override { return page; }
  SubPageId SubPage() const override { return subPage; }
  PageId ParentPage() const override { return PageId::None; }
  TypePage Type() const override { return TypePage::Default; }
  ISubPage* TryActivateSubPage(SubPageId, const Param&) override { return nullptr; }
  ISubPage* TryActivateMainSubPage() override { return nullptr; }
  void UpdateSubpagesList() override {}
  SubPageId BackPage() const override { return SubPageId::None; }
  bool IsMainSubPage() const override { return false; }
  bool IsActive() const override { return true; }
  void Activate(const Param&) override {}
  void Deactivate() override {}
};

struct Navigator : Owner, IPageNavigator {
  Place place;
  Navigator() { ControllersManager::Instance().AddController(this); }
  PageId CurrentPageId() const override { return place.page; }
  SubPageId CurrentSubPageId() const override { return place.subPage; }
  IPage* CurrentOverlappedPage() const override { return nullptr; }
  bool IsLocked() const override { return false; }
  void ActivatePage(PageId page, const Param& = {}, bool = false) override {
    place.page = page;
    PageChanged.Raise(&place);
  }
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

}  // namespace

TEST(TopPanel, FollowsThePages) {
  World world;
  ControllersManager::Instance().RemoveAllControllers();
  models::GameData::Instance().ResetModels();
  Navigator navigator;
  TopPanelModel panel;
  panel.Init();
  const std::tuple<PageId, SubPageId, TopPanelBlockId, bool> ways[] = {
      {PageId::GameSelector, SubPageId::None, TopPanelBlockId::MenuButton, false},
      {PageId::Profile, SubPageId::None, TopPanelBlockId::BackToLobbyButton, false},
      {PageId::PiggyBank, SubPageId::None, TopPanelBlockId::BackButton, true},
      {PageId::PiggyBank, SubPageId::Rules, TopPanelBlockId::BackButton, true},
      {PageId::JackPot, SubPageId::Rules, TopPanelBlockId::GameScreenButton, false},
      {PageId::Quiz, SubPageId::None, TopPanelBlockId::BackButton, false},
  };
  for (auto [page, subPage, navigation, held] : ways) {
    navigator.ActivatePage(page);
    if (subPage != SubPageId::None) navigator.TryActivateSubPage(subPage);
    EXPECT_EQ(panel.GetTopPanelId(TopPanelBlockType::NavigationButtons), navigation) << NameOf(page) << NameOf(subPage);
    EXPECT_EQ(panel.IsBalanceUpdateBlocked, held);
  }
}
