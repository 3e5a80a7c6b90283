#include "features/promo/CampaignRequests.h"

namespace features::promo {

Request CampaignRequests::ParticipateInCampaign(int campaignId, const std::string& levelId) {
  return Once(Make(GET, Key::PromoCampaignParticipate, {campaignId, levelId}));
}

Request CampaignRequests::ParticipateInCampaignForce(int campaignId, const std::string& levelId) {
  return Once(Make(GET, Key::PromoCampaignParticipateForce, {campaignId, levelId}));
}

Request CampaignRequests::GetCampaignsHistory(int offset, const std::string& limit) {
  return Make(GET, Key::PromoCampaignsHistory, {offset, limit});
}

Request CampaignRequests::CheckGameExistInCampaigns(const std::string& gameServerId) {
  return Make(GET, Key::PromoCampaignGameExist, {gameServerId});
}

Request CampaignRequests::PostHistoryPromo(int page, int size) {
  return Make(POST, Key::HistoryPromoCode, Json::Object({{"page", page}, {"size", size}}));
}

}  // namespace features::promo
