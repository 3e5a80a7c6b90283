#pragma once
#include <vector>

#include "models/IParsable.h"
#include "models/achievements/Achievement.h"

namespace models {

// The pages of achievements that were loaded so far: all of them, and those the player has received.
struct LoadedAchievements {
  std::vector<Achievement> Achievements, ReceivedAchievements;
  std::vector<CountByYears> ReceivedByYears;
  bool HasNextPage = false, HasNextReceivedPage = false;
  int LoadedPageId = 0, LoadedReceivedPageId = 0;
  int CurrentPageId = 0, CurrentReceivedPageId = 0;  // as the screens show them
  int PageItemsCount = 20;
};

class AchievementsModel : public Owner, public IParsable, public LoadedAchievements {
 public:
  static constexpr Route pageRoute{"GetAchievementsInfo", "/api/v1/achievements"};
  static constexpr Route prizeRoute{"GetAchievementsNewPrizeInfo", "/api/v1/achievements/isNewBonusAvailable"};

  void SetCurrentShownPageId(bool isReceived, int id) { (isReceived ? CurrentReceivedPageId : CurrentPageId) = id; }

  Event<> ReceivedModelUpdated;     // `ModelUpdated` is for the list of all
  Event<bool> NewPrizeDataUpdated;  // a prize waits
  Event<> ModelReset;

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void ResetModel() override;
  void ResetAllListeners() override;

 private:
  void UpdatePageData(std::vector<Achievement>& list, const AchievementsData& data) const;
};

}  // namespace models
