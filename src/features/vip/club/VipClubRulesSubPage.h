#pragma once
#include <map>
#include <optional>

#include "engine/scene/Component.h"
#include "features/vip/club/VipBonusProgressSubPage.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/toppanel/TopPanelPageConfig.h"

namespace features::vip {

// Where the rules were opened from, and by whom.
struct VipClubRuledParamData {
  core::VipStatus VipStatus = core::VipStatus::None;
  core::SubPageId SubPageId{};
};

// Explains what a status pays, with the player's own packs; opened from the other tabs, how one reaches a status.
// "reaching": the two views.
class VipClubRulesSubPage : public DefaultSubPage, public ITopPanelOverridable {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void SetData(std::optional<VipStatusPopupProgressData> data);  // nothing: whose it was is gone
  void SetBackPage(SubPageId tab) { backPage = tab; }

  std::map<TopPanelBlockType, TopPanelBlockId> OverrideSetBlocks() const override {
    return {{TopPanelBlockType::NavigationButtons, TopPanelBlockId::BackButton},
            {TopPanelBlockType::Widgets, TopPanelBlockId::Empty}};
  }
  TopPanelCommonPartState OverrideCommonPartState() const override { return TopPanelCommonPartState::None; }

 private:
  void Show();
  Ref<Object> earning = field("earning"), reaching = field("reaching");
  std::optional<VipStatusPopupProgressData> data;
  VipClubRuledParamData from;
};

// What a month asks for a status, in one sentence. On a panel of a carousel, that leaves it out when the casino asks
// nothing.
class PayTableVipClubElement : public Component {
 public:
  void SetText(const VipStatusProgressData& data);

 private:
  VipStatus status = field("status", VipStatus::None);
  Ref<Text> text = field("text");
};

}  // namespace features::vip
