#include "features/vip/VipLooks.h"

#include "core/market/CountryContainer.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace features::vip {

std::string EmblemOf(VipStatus status) { return "vip/" + Lower(NameOf(status)); }
std::string CardOf(VipStatus status) { return "vip/card_" + Lower(NameOf(status)); }
std::string TitleOf(VipStatus status) { return Term("VipStatus_" + NameOf(status)); }

Color ColorOf(VipStatus status) {
  switch (status) {
    case VipStatus::BRONZE:
      return Color::Parse("#FFC08A");
    case VipStatus::SILVER:
      return Color::Parse("#E8F0FF");
    case VipStatus::GOLD:
      return Color::Parse("#FFE27A");
    case VipStatus::DIAMOND:
      return Color::Parse("#BDF0FF");
    default:
      return {};
  }
}

std::string MarketPicture(VipStatus status, std::string core::VipSpriteData::* kind) {
  const auto& pictures = core::CountryContainer::Current().vipParams.vipImagePairs;
  auto own = std::ranges::find(pictures, status, &core::VipSpriteData::status);
  return own == pictures.end() || ((*own).*kind).empty() ? EmblemOf(status) : (*own).*kind;
}

std::string EndDateOf(const UserSubscriptionData& subscription) {
  Localization& words = Localization::Instance();
  if (subscription.DaysPeriodType() == DaysPeriodEnumType::Forever) return words.GetTranslation("VipTopTo_forever");
  auto end = FindTimeSince1970(subscription.EndTime);
  return end ? Format(words.GetTranslation("VipTopTo"), end->Text("dd.MM.yyyy")) : "";
}

}  // namespace features::vip
