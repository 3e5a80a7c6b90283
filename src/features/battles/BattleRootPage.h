#pragma once
#include <optional>
#include <vector>

#include "api/Asking.h"
#include "features/battles/BattleData.h"
#include "shell/avatar/ContainerPersonal.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"

namespace features::battles {

// The page of battles. Before it shows anything it knows how others see the player, and whether a bid of his is on its
// way: that decides with which step it opens. "tabs": their row: only where there is a choice; "personal": the editor
// of his face.
class BattleRootPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void OpenPersonal() { personal->Open(); }

 private:
  void CheckClock();
  void CheckProfile();
  void GetCurrentBid();
  void OnGetCurrentBid(const std::optional<BidData>& bid);
  void OnProfile(const ProfileSettingsData& data, ChangeProfileType type);
  void OnProfileFailed(ChangeProfileType type);
  void OnClickTab(SubPageTab* tab);
  void OnSubPageChanged(ISubPage* subPage);

  std::vector<Ref<SubPageTab>> subPageTabs = field("subPageTabs");
  Ref<Object> tabs = field("tabs");
  Ref<ContainerPersonal> personal = field("personal");
  Ref<LoadingContent> loadingContent = field("loadingContent");
  Question clock{this};
  bool waitsForProfile = false;
};

}  // namespace features::battles
