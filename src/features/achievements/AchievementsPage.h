#pragma once
#include <vector>

#include "core/events/AchievementsItemClickEvent.h"
#include "engine/scene/Component.h"
#include "features/achievements/AchievementDetailsView.h"
#include "shell/lists/RecycledList.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::achievements {

// A line of the list. The first of a year says which, and how many there are.
struct AchievementsListData {
  std::vector<Achievement> AchievementsList;
  int Year = 0, Count = 0;
};
std::vector<AchievementsListData> LinesOf(const std::vector<Achievement>& list, size_t inLine);
std::vector<AchievementsListData> LinesByYears(const std::vector<Achievement>& list,
                                               const std::vector<CountByYears>& counts, size_t inLine);

// "topContainer": of the year.
class AchievementsListView : public Component {
 public:
  void UpdateData(const AchievementsListData& data, size_t inLine, bool showsDates);

 private:
  std::vector<Ref<AchievementItemView>> items = field("items");
  Ref<Object> topContainer = field("topContainer");
  Ref<Text> yearText = field("yearText"), countText = field("countText");
};

// All achievements, and those that the player has received. "receivedTab": {"button", "list"}.
class AchievementsPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  struct Tab {
    Ref<MarquellRulesPartButton> button = field("button");
    Ref<RecycledList> list = field("list");
  };
  Tab& TabOf(bool isReceived) { return isReceived ? receivedTab : allTab; }
  void SetPage(bool isReceived);
  void Show(bool isReceived);
  void ShowBoth();
  void OnPageFailed(bool isReceived);
  void OnItemClick(const AchievementsItemClickEvent& event);

  Tab allTab = field("allTab"), receivedTab = field("receivedTab");
  Ref<AchievementDetailsView> details = field("details");
  Ref<LoadingOverlay> overlay = field("overlay");
  bool isReceivedShown = false;
  Question detailsQuestion{this};
};

}  // namespace features::achievements
