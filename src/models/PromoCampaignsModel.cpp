/*
 * Turns the campaign list of an answer into cards and keeps them until the next list replaces them
 * all. Parse finds the list, Normalise splits, thins or drops its campaigns, and ModelUpdated
 * follows on the first answer or when the cards differ from the held ones. While a bonuses update
 * runs, cards are stored silently and FinishBonusesUpdate raises the event.
 */
#include "models/PromoCampaignsModel.h"

namespace models {
namespace {

bool IsDone(const PromoCampaignLevel& level) { return level.Completed && level.Confirmed; }

CampaignData CardOf(const CampaignData& campaign, const PromoCampaignLevel& level) {
  CampaignData card = campaign;
  card.Title = level.Title;
  card.Rules = level.Rules;
  card.PrizeLevels = {level};
  card.ProposedAmount = level.Min;
  card.activated = level.Activated;
  card.completed = level.Completed;
  card.Confirmed = level.Confirmed;
  return card;
}

// A card for the level whose prize the player hasn't seen, and one for the level that is next.
void AddOrderedDeposit(std::vector<CampaignData>& cards, const CampaignData& campaign) {
  // With level 1 completed and confirmed, level 2 completed only and level 3 open, the cards are
  // for 2 and 3. When all are completed and confirmed, there is no card.
  const auto& levels = campaign.PrizeLevels;
  auto unseen = std::ranges::find_if(levels, [](const auto& level) { return level.Completed && !level.Confirmed; });
  if (unseen != levels.end()) cards.push_back(CardOf(campaign, *unseen));
  auto next = std::ranges::find(levels, false, &PromoCampaignLevel::Completed);
  if (next != levels.end()) cards.push_back(CardOf(campaign, *next));
}

// With keepLast the done level nearest the end stays too: done, done, open leaves the second and
// third. The walk goes backwards to meet that one first, so the result must be reversed.
std::vector<PromoCampaignLevel> WithoutDone(const std::vector<PromoCampaignLevel>& levels, bool keepLast) {
  std::vector<PromoCampaignLevel> left;
  for (auto level = levels.rbegin(); level != levels.rend(); ++level)
    if (!IsDone(*level) || std::exchange(keepLast, false)) left.push_back(*level);
  std::ranges::reverse(left);
  return left;
}

std::vector<CampaignData> Normalise(std::vector<CampaignData> answer) {
  std::vector<CampaignData> cards;
  for (CampaignData& campaign : answer) {
    if (!campaign.IsValid()) continue;
    PromoCampaignType type = campaign.Type();
    if (type == PromoCampaignType::OrderedDeposit) {
      AddOrderedDeposit(cards, campaign);
      continue;
    }
    bool cashback = type == PromoCampaignType::LevelCashback;
    campaign.SetCurrentLevel();
    if (cashback || type == PromoCampaignType::LevelDeposit)
      campaign.PrizeLevels = WithoutDone(campaign.PrizeLevels, cashback);
    // The check of front() below relies on at least one level being left.
    if (campaign.PrizeLevels.empty()) continue;
    if (type == PromoCampaignType::CashbackBet && campaign.PrizeLevels.front().Count > 1)
      campaign.TypeString = NameOf(PromoCampaignType::CashbackBetCount);
    cards.push_back(std::move(campaign));
  }
  return cards;
}

}  // namespace

void PromoCampaignsModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  bool isMeant =
      args.route == listRoute || args.route == joinRoute || args.route == joinAnywayRoute || args.route == codeRoute;
  if (args.statusCode != 200 || !isMeant) return;
  const Json* list = &args.parsedContent["bonusCampaigns"];
  // The answer to a promo code holds the list one step deeper, under the same key twice.
  if (args.route == codeRoute) list = &(*list)["bonusCampaigns"];
  if (!list->IsArray()) return;

  auto fresh = Normalise(ReadValue<std::vector<CampaignData>>(*list));
  // An empty first list equals the empty start, but must still be announced because HasAnswer has
  // just changed.
  bool isFirst = !std::exchange(hasAnswer, true);
  if (!isFirst && std::ranges::equal(fresh, campaigns, [](const auto& a, const auto& b) { return a.Equals(b); }))
    return;
  campaigns = std::move(fresh);
  if (!bonusesUpdateStarted) ModelUpdated.Raise();
}

void PromoCampaignsModel::FinishBonusesUpdate() {
  // Clearing the flag first makes a second call do nothing.
  if (std::exchange(bonusesUpdateStarted, false)) ModelUpdated.Raise();
}

void PromoCampaignsModel::DeletePrizeLevel(int campaignId, const PromoCampaignLevel& level) {
  auto campaign = std::ranges::find(campaigns, campaignId, &CampaignData::Id);
  if (campaign == campaigns.end()) return;
  std::erase_if(campaign->PrizeLevels, [&](const auto& one) { return one.Id == level.Id; });
  if (campaign->PrizeLevels.empty()) campaigns.erase(campaign);  // there is no card without one
}

void PromoCampaignsModel::DeleteCampaign(int campaignId) {
  auto campaign = std::ranges::find(campaigns, campaignId, &CampaignData::Id);
  if (campaign != campaigns.end()) campaigns.erase(campaign);
}

void PromoCampaignsModel::ResetModel() {
  campaigns.clear();
  // Dropping the flag also cancels a running update, so a late FinishBonusesUpdate stays silent.
  hasAnswer = bonusesUpdateStarted = false;
  ModelReset.Raise();
}

void PromoCampaignsModel::ResetAllListeners() {
  ModelUpdated.Clear();
  ModelReset.Clear();
}

}  // namespace models
