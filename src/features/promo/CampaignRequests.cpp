#include "features/promo/CampaignRequests.h"

namespace features::promo {

Request CampaignRequests::ParticipateInCampaign(int campaignId, const std::string& levelId) {
  return Once(Make(GET, PromoCampaignsModel::joinRoute, {campaignId, levelId}));
}

Request CampaignRequests::ParticipateInCampaignForce(int campaignId, const std::string& levelId) {
  return Once(Make(GET, PromoCampaignsModel::joinAnywayRoute, {campaignId, levelId}));
}

Request CampaignRequests::GetCampaignsHistory(int offset, const std::string& limit) {
  return Make(GET, {"PromoCampaignsHistory", "/api/v2/user-bonus-campaign/history?offset={0}&limit={1}"},
              {offset, limit});
}

Request CampaignRequests::CheckGameExistInCampaigns(const std::string& gameServerId) {
  return Make(GET, {"PromoCampaignGameExist", "/api/v2/user-bonus-campaign/isGameExistInActiveCampaigns/{0}"},
              {gameServerId});
}

Request CampaignRequests::PostHistoryPromo(int page, int size) {
  return Make(POST, {"HistoryPromoCode", "/api/v2/promocode"}, Json::Object({{"page", page}, {"size", size}}));
}

}  // namespace features::promo
