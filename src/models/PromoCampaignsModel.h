#pragma once
#include <vector>

#include "models/IParsable.h"
#include "models/campaigns/CampaignData.h"

namespace models {

// The player's campaigns as cards: one that asks for deposits in order becomes a card for each level to act on.
class PromoCampaignsModel : public Owner, public IParsable {
 public:
  static constexpr Route listRoute{"PromoCampaigns", "/api/v2/user-bonus-campaign"};
  static constexpr Route joinRoute{"PromoCampaignParticipate", "/api/v2/user-bonus-campaign/{0}/{1}/activate"};
  static constexpr Route joinAnywayRoute{"PromoCampaignParticipateForce",
                                         "/api/v2/user-bonus-campaign/{0}/{1}/activateForce"};
  static constexpr Route codeRoute{"ApplyPromoCode", "/api/v2/promocode/apply"};

  const std::vector<CampaignData>& Campaigns() const { return campaigns; }
  bool HasAnswer() const { return hasAnswer; }  // else nobody knows yet whether there are any

  // Between the two nothing is announced: the screen waits for bonuses that belong to the change.
  void SetBonusesUpdateStarted(bool value) { bonusesUpdateStarted = value; }
  void FinishBonusesUpdate();
  bool IsUpdatingBonuses() const { return bonusesUpdateStarted; }
  // Both announce nothing: the caller updates the screen.
  void DeletePrizeLevel(int campaignId, const PromoCampaignLevel& level);
  void DeleteCampaign(int campaignId);

  Event<> ModelReset;

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void ResetModel() override;
  void ResetAllListeners() override;

 private:
  std::vector<CampaignData> campaigns;
  bool hasAnswer = false, bonusesUpdateStarted = false;
};

}  // namespace models
