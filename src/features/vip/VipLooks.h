#pragma once
#include <string>

#include "core/market/CountryData.h"

#include "core/names/VipStatus.h"
#include "features/vip/Vip.h"
#include "models/profile/UserSubscriptionData.h"

namespace features::vip {

// How a step of the club looks and is called: "vip/gold", "vip/card_gold" and the term VipStatus_GOLD.
std::string EmblemOf(VipStatus status);
std::string CardOf(VipStatus status);
std::string TitleOf(VipStatus status);  // translated
Color ColorOf(VipStatus status);
// The market's own picture of a status; without one its emblem.
std::string MarketPicture(VipStatus status, std::string core::VipSpriteData::* kind);

std::string EndDateOf(const UserSubscriptionData& subscription);  // "until 31.12.2026"; empty when unreadable

}  // namespace features::vip
