#include "features/vip/club/PayTables.h"

#include "engine/ui/UIExtensions.h"

namespace features::vip {
namespace {
const Component::Known<VipClubPayTables> known;
}

void VipClubPayTables::OnCreate() {
  openDaily->Clicked.Subscribe(this, [this] { Activate(dailyTable); });
  openPacks->Clicked.Subscribe(this, [this] { Activate(packsTable); });
  backButton->Clicked.Subscribe(this, &VipClubPayTables::Close);
  Close();
}

void VipClubPayTables::Activate(const Ref<Object>& table) {
  SetActive(group, true);
  for (const auto& one : {dailyTable, packsTable}) one->SetActive(one == table);
}

void VipClubPayTables::Close() { SetActive(group, false); }

void VipClubPayTables::SetData(const VipStatusPopupProgressData& data) {
  packs->SetData(data.BonusPackItem);
  for (const auto& old : std::exchange(days, {})) old->Host()->Destroy();
  openDaily->Host()->SetActive(!data.UserDailySumBets.empty());
  if (data.UserDailySumBets.empty()) return;
  const UserDailySumBet& day = data.UserDailySumBets.front();
  for (const MilestoneData& mark : day.MilestoneProgressData.SliderValue) {
    days.emplace_back(dayRow.Build<SliderMileStone>(dailyTable));
    days.back()->SetItem(mark, day.CurrentAmountBet >= mark.ValueOnSlider);
  }
}

}  // namespace features::vip
