#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "features/vip/VipCard.h"
#include "features/vip/VipManager.h"
#include "features/vip/club/BonusPacks.h"
#include "features/vip/club/DailyPrizePanel.h"
#include "features/vip/club/PayTables.h"
#include "shell/loading/LoadingContent.h"
#include "shell/tabs/SubPageWithTab.h"

namespace features::vip {

// What a status pays: that of the player's shows. "tables": each may be absent; "empty": shown when there is nothing to
// earn; "contents": shown otherwise; "topBackground": takes the colour of the status.
class VipClubInfoPopupState : public Component {
 public:
  void SetData(VipStatus status, const VipStatusPopupProgressData& data);

 private:
  std::vector<VipStatus> statuses = field("statuses");
  Ref<BonusPacks> packs = field("packs");
  Ref<DailyPrizePanel> daily = field("daily");
  Ref<VipClubPayTables> tables = field("tables");
  Ref<Object> empty = field("empty"), contents = field("contents");
  Ref<Image> topBackground = field("topBackground");
};

// The tab with the player's card, what his status pays, and the status that waits for him next month.
class VipBonusProgressSubPage : public DefaultSubPageWithTab {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  void Ask();
  void Show();
  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<VipCard> card = field("card");
  Ref<Object> noCard = field("noCard"), next = field("next");
  Ref<Image> nextIcon = field("nextIcon");
  Ref<Text> nextName = field("nextName");
  Ref<VipManager> vip;
  std::optional<VipStatusPopupProgressData> data;
};

}  // namespace features::vip
