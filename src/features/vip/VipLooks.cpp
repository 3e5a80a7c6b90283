#include "features/vip/VipLooks.h"

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace features::vip {

std::string EmblemOf(VipStatus status) { return "vip/" + Lower(NameOf(status)); }
std::string CardOf(VipStatus status) { return "vip/card_" + Lower(NameOf(status)); }
std::string TitleOf(VipStatus status) { return Term("VipStatus_" + NameOf(status)); }

std::string EndDateOf(const UserSubscriptionData& subscription) {
  Localization& words = Localization::Instance();
  if (subscription.DaysPeriodType() == DaysPeriodEnumType::Forever) return words.GetTranslation("VipTopTo_forever");
  auto end = FindTimeSince1970(subscription.EndTime);
  return end ? Format(words.GetTranslation("VipTopTo"), end->Text("dd.MM.yyyy")) : "";
}

}  // namespace features::vip
