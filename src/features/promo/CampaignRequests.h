#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/promo/Promo.h"

namespace features::promo {

// Promo campaigns and promo codes.
struct CampaignRequests : Builders {
  static Request GetAllCampaigns() { return Make(GET, Key::PromoCampaigns); }
  static Request ParticipateInCampaign(int campaignId, const std::string& levelId);
  static Request ParticipateInCampaignForce(int campaignId, const std::string& levelId);
  static Request GetCampaignsHistory(int offset, const std::string& limit);
  static Request CheckGameExistInCampaigns(const std::string& gameServerId);
  static Request CheckNewCampaignsAvailable() { return Make(GET, Key::IsNewCampaignsAvailable); }
  static Request GetBonusBalance() { return Make(GET, Key::GetBonusBalance); }
  // The code itself is the whole body.
  static Request PostCheckClipBoard(const std::string& text) { return Make(POST, Key::CheckPromo, text); }
  static Request PostApplyPromo(const std::string& code) { return Once(Make(POST, Key::ApplyPromoCode, code)); }
  static Request PostHistoryPromo(int page, int size);
};

}  // namespace features::promo
