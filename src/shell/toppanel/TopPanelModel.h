#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "shell/pages/IPageNavigator.h"
#include "shell/toppanel/TopPanelPageConfig.h"

namespace shell {

// Decides what the top panel shows: follows the pages, the player and the balance. The panel makes one and draws it.
class TopPanelModel : public Owner {
 public:
  void Init();
  TopPanelBlockId GetTopPanelId(TopPanelBlockType type) const;
  bool IsBalanceUpdateBlocked = false;

  template <class Id> struct Rule {
    std::vector<Id> ids;
    std::function<TopPanelPageConfig(Id)> config;
  };
  void RegisterPageRule(Rule<PageId> rule) { pageRules.push_back(std::move(rule)); }  // the first for a page decides
  void RegisterSubPageRule(Rule<SubPageId> rule) { subPageRules.push_back(std::move(rule)); }

  Event<TopPanelBlockType> TopPanelStateChanged;  // a block is another, or must be drawn anew
  Event<TopPanelCommonPartState> TopPanelCommonBlockStateChanged;
  Event<Decimal> BalanceChanged;

 private:
  void AddFeatureRules();
  void AddBaseRules();
  TopPanelPageConfig ConfigOf(PageId page) const;
  void OnPageChanged(IPage* page);
  void OnOverlappedPageChange(IPage* top);
  void ShowPage(const TopPanelPageConfig& config);
  void OnSubPageChanged(ISubPage* subPage);
  void OnPlayerUpdated();
  void OnBalanceUpdated();
  void ShowSubPage(TopPanelBlockId navigation, TopPanelBlockId widgets, TopPanelCommonPartState common);

  TopPanelPageConfig shown{.NavigationBlockId = TopPanelBlockId::MenuButton};
  std::optional<TopPanelPageConfig> covered;  // of the page below, while another lies on top
  TopPanelBlockId commonPart = TopPanelBlockId::DemoPanel;
  std::vector<Rule<PageId>> pageRules;
  std::vector<Rule<SubPageId>> subPageRules;
  Ref<IPageNavigator> pageNavigator;
};

}  // namespace shell
