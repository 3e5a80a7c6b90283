#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "features/promo/Promo.h"
#include "models/campaigns/CampaignData.h"

namespace features::promo {

// The games in which bets count for a campaign: those that it names, in its order, or all as they stand in the lobby.
// What isn't open there can't be played.
std::vector<PageId> GamesOf(const CampaignData& campaign);

// "Games: Brellow, Istrelle"; of many the first, and how many more. Empty: no bets count for it, or nobody says which.
std::string GamesText(const CampaignData& campaign);

}  // namespace features::promo
