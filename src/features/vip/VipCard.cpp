#include "features/vip/VipCard.h"

#include "core/market/CountryContainer.h"

namespace features::vip {
namespace {
const Component::Known<VipCard> known;
}

void VipCard::Show(const UserSubscriptionData& subscription) {
  VipStatus status = ParseEnum<VipStatus>(subscription.VipStatus).value_or(VipStatus::None);
  Show(status, std::to_string(subscription.UserId), EndDateOf(subscription));
}

void VipCard::Show(VipStatus status, const std::string& id, const std::string& end) {
  Host()->SetActive(status != VipStatus::None);
  if (status == VipStatus::None) return;
  if (image) image->SetPictureName(CardOf(status));
  if (sparkles) {
    sparkles->Host()->SetActive(core::CountryContainer::Current().vipParams.isParticlesON);
    sparkles->SetColor(ColorOf(status));
  }
  if (title) title->SetText(TitleOf(status));
  if (number) number->SetText(id);
  if (endDate) endDate->SetText(end);
}

}  // namespace features::vip
