#pragma once
#include <optional>

#include "core/Manager.h"
#include "lobby/leaderboards/LeaderboardData.h"

namespace lobby {

// The wins that the casino tells of: a few for the lobby's tile, all of them for the page. Both are asked for as a tile
// comes to the lobby. The page asks only if it has nothing to show.
class LeaderboardsManager : public Manager {
 public:
  void OnCreate() override;

  void UpdateServerInfo();  // both
  void UpdateFull();
  bool IsLeaderboardsDisplayed() const;
  bool UseTestDataForTickers() const { return useTestDataForTickers; }  // wins for testers, in place of the casino's
  void SetUseTestDataForTickers(bool on);
  const std::optional<ShortResponse>& Short() const { return shortData; }
  const std::optional<FullResponse>& Full() const { return fullData; }

  Event<> ShortChanged, FullChanged, DisplayChanged;
  Event<> FullFailed;

 private:
  void OnDisplayed(bool) { DisplayChanged.Raise(); }
  static Json SampleAnswer();
  bool useTestDataForTickers = false;
  std::optional<ShortResponse> shortData;
  std::optional<FullResponse> fullData;
};

}  // namespace lobby
