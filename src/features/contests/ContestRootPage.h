#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/PatientOrder.h"
#include "features/contests/CertainContest.h"
#include "shell/avatar/ContainerPersonal.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::contests {

NAMED_ENUM(ContestsTabType, None = 0, PastContests = 10, MyTrophies = 20, Contests = 30)

// The page of contests: those that run or are announced, those that are over, and what the player won, each behind a
// tab. A contest that he opens is a sub-page of its own; he joins it by opening it. "trophiesContestsTab": each
// {"button", "list"}.
class ContestRootPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  void OnClickCome(const SmallContestData& contest);  // one that runs or is announced
  void OnClickComeArchive(const SmallContestData& contest);

 private:
  struct Tab {
    ContestsTabType type = ContestsTabType::None;
    Ref<MarquellRulesPartButton> button = field("button");
    Ref<RecycledList> list = field("list");
  };
  // What a link, message or page wants to see.
  struct Wish {
    ContestsTabType tab = ContestsTabType::Contests;
    long long id = 0;
    bool rules = false;
  };
  static Wish ReadWish(const Param& param);
  Tab& TabOf(ContestsTabType type);
  void OnClickTab(ContestsTabType type);
  void SelectTab(ContestsTabType type);

  void Ask(ContestsTabType type);
  bool Answered(const Tab& tab, const ReqEvtArgs& answer, size_t entries);
  void GetSmallContests(const ReqEvtArgs& answer);
  void GetArchive(const ReqEvtArgs& answer);
  void GetTrophies(const ReqEvtArgs& answer);
  void ShowSmallContests();
  void FollowWish(ContestsTabType type, const std::vector<SmallContestData>& contests);

  void Join(const SmallContestData& contest);
  void Joined(const SmallContestData& contest);
  void GetContest(const SmallContestData& contest, CertainContestType type);
  void OnFace(const ProfileSettingsData& settings, ChangeProfileType type);
  void ShowFace(const AvatarSettingsData& face);
  void OnEditorClosed();
  void Forget();

  Tab presetContestTab = field("presetContestTab"), pastContestTab = field("pastContestTab"),
      trophiesContestsTab = field("trophiesContestsTab");
  Ref<CertainContest> certainContest = field("certainContest");
  Ref<ProfileWidget> profileWidget = field("profileWidget");
  Ref<ContainerPersonal> containerPersonal = field("containerPersonal");
  Ref<LoadingOverlay> overlay = field("overlay");

  ContestsTabType currentTabType = ContestsTabType::Contests;
  Wish wish;
  std::optional<SmallContestsData> currentData;
  std::vector<SmallContestData> archive;
  std::vector<ContestTrophies> wins;
  std::optional<SmallContestData> waiting;  // to be joined once the player has chosen how others see him
  bool isSaving = false, isLookingAtOne = false;
  Question smallContests{this}, pastContests{this}, trophies{this}, details{this};
  PatientOrder joining{this};
};

}  // namespace features::contests
