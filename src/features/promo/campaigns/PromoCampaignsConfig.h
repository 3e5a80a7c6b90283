#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "features/promo/Promo.h"
#include "models/campaigns/CampaignData.h"

namespace features::promo {

// How the campaigns of one type look: their card, and the terms of its button, its caption and its condition.
struct PromoCampaignTemplateData {
  PromoCampaignType Type = field("type", PromoCampaignType::None);
  engine::Template Template = field("template");
  std::string ButtonNameLocKey = field("buttonNameLocKey"), ActiveButtonNameLocKey = field("activeButtonNameLocKey");
  std::string TypeLocKey = field("typeLocKey");
  std::string ConditionLocKey = field("conditionLocKey");  // {0}: the amount that counts, {1}: how many are missing
};

// assets/features/promo/Campaigns.json. The first entry of a type counts.
struct PromoCampaignsConfig {
  std::vector<PromoCampaignTemplateData> campaignTemplates = field("campaignTemplates");
  const PromoCampaignTemplateData* Find(PromoCampaignType type) const {
    auto found = std::ranges::find(campaignTemplates, type, &PromoCampaignTemplateData::Type);
    return found == campaignTemplates.end() ? nullptr : &*found;
  }
};

}  // namespace features::promo
