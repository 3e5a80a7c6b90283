#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "features/vip/club/BonusPacks.h"
#include "features/vip/club/DailyPrizePanel.h"

namespace features::vip {

// What a status pays, as tables over the panel that shows how far the player is: one for the daily prize, one for the
// packs. Data: "group", "dailyTable" with "dayRow" (a template), "packsTable" with "packs", "openDaily", "openPacks",
// "backButton".
class VipClubPayTables : public Component {
 public:
  void OnCreate() override;
  void SetData(const VipStatusPopupProgressData& data);

 private:
  void Activate(const Ref<Object>& table);
  void Close();
  Ref<CanvasGroup> group = field("group");
  Ref<Object> dailyTable = field("dailyTable"), packsTable = field("packsTable");
  Template dayRow = field("dayRow");
  Ref<BonusPacks> packs = field("packs");
  Ref<Button> openDaily = field("openDaily"), openPacks = field("openPacks"), backButton = field("backButton");
  std::vector<Ref<SliderMileStone>> days;
};

}  // namespace features::vip
