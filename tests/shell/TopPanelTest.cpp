#include <gtest/gtest.h>

#include <tuple>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "shell/toppanel/TopPanelModel.h"
#include "support/Pages.h"

using namespace shell;

TEST(TopPanel, FollowsThePages) {
  World world;
  FakePages navigator;
  TopPanelModel panel;
  panel.Init();
  const std::tuple<PageId, SubPageId, TopPanelBlockId, bool> ways[] = {
      {PageId::GameSelector, SubPageId::None, TopPanelBlockId::MenuButton, false},
      {PageId::Profile, SubPageId::None, TopPanelBlockId::BackToLobbyButton, false},
      {PageId::PiggyBank, SubPageId::None, TopPanelBlockId::BackButton, true},
      {PageId::PiggyBank, SubPageId::Rules, TopPanelBlockId::BackButton, true},
      {PageId::JackPot, SubPageId::Rules, TopPanelBlockId::GameScreenButton, false},
      {PageId::SurpriseNotify, SubPageId::None, TopPanelBlockId::BackButton, false},
  };
  for (auto [page, subPage, navigation, held] : ways) {
    navigator.ActivatePage(page);
    if (subPage != SubPageId::None) navigator.TryActivateSubPage(subPage);
    EXPECT_EQ(panel.GetTopPanelId(TopPanelBlockType::NavigationButtons), navigation) << NameOf(page) << NameOf(subPage);
    EXPECT_EQ(panel.IsBalanceUpdateBlocked, held);
  }
}
