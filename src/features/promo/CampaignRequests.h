#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/promo/Promo.h"
#include "models/PromoCampaignsModel.h"

namespace features::promo {

// Promo campaigns and promo codes.
struct CampaignRequests {
  static Request GetAllCampaigns() { return Make(GET, PromoCampaignsModel::listRoute); }
  static Request ParticipateInCampaign(int campaignId, const std::string& levelId);
  static Request ParticipateInCampaignForce(int campaignId, const std::string& levelId);
  static Request GetCampaignsHistory(int offset, const std::string& limit);
  static Request CheckGameExistInCampaigns(const std::string& gameServerId);
  static Request CheckNewCampaignsAvailable() {
    return Make(GET, {"IsNewCampaignsAvailable", "/api/v2/user-bonus-campaign/isNewCampaignsAvailable"});
  }
  static Request GetBonusBalance() { return Make(GET, {"GetBonusBalance", "/api/v2/profile/bonusBalance"}); }
  // The code itself is the whole body.
  static Request PostCheckClipBoard(const std::string& text) {
    return Make(POST, {"CheckPromo", "/api/v2/promocode/validate"}, text);
  }
  static Request PostApplyPromo(const std::string& code) {
    return Once(Make(POST, PromoCampaignsModel::codeRoute, code));
  }
  static Request PostHistoryPromo(int page, int size);
};

}  // namespace features::promo
