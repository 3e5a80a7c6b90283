#include "features/promo/campaigns/PromoCampaignsScroll.h"

#include "core/IPlayer.h"
#include "engine/base/Log.h"
#include "models/GameData.h"
#include "models/PromoCampaignsModel.h"

namespace features::promo {
namespace {

const Component::Known<PromoCampaignsScroll> known;
constexpr size_t initialSpawnBatch = 3;  // more would make a frame late
constexpr float moveTime = 0.5f;

bool IsSame(const std::vector<CampaignData>& a, const std::vector<CampaignData>& b) {
  return std::ranges::equal(a, b, [](const auto& one, const auto& other) { return one.Equals(other); });
}

bool IsDone(const CampaignData& campaign) { return campaign.Status() == PromoCampaignStatus::Completed; }

}  // namespace

void PromoCampaignsScroll::Init() { IPlayer::Changed.Subscribe(this, &PromoCampaignsScroll::Forget); }

void PromoCampaignsScroll::Forget() {
  StopRoutines();
  while (!cards.empty()) Remove(cards.size() - 1);
  campaignsData.clear();
  isFilled = false;
}

void PromoCampaignsScroll::SetData(const std::vector<CampaignData>& campaigns) {
  std::vector<CampaignData> shown;
  for (const CampaignData& campaign : campaigns) {
    const auto* look = campaignsConfig->Find(campaign.Type());
    if (look) shown.push_back(campaign);
    else MQLogger::LogError("There is no card for campaigns of the type " + campaign.TypeString);
  }
  if (isFilled && IsSame(shown, campaignsData)) {
    if (!cards.empty() && !Middle()->IsActive()) Lay(0);  // the player has come back
    return;
  }
  StopRoutines();
  campaignsData = std::move(shown);
  isFilled = false;
  CoFill();
}

Routine PromoCampaignsScroll::CoFill() {
  group->SetBlocksRaycasts(false);
  int shown = cards.empty() || !Middle()->IsActive() ? 0 : Middle()->Campaign().Id;
  if (!cards.empty()) co_await FadeTo(group, updateFadeAlpha, updateFadeTime);
  for (size_t i = 0; i < campaignsData.size(); ++i) {
    if (i >= initialSpawnBatch) co_await NextFrame();
    Place(i);
    Lay(shown);
  }
  while (cards.size() > campaignsData.size()) Remove(cards.size() - 1);
  Lay(shown);
  isFilled = true;
  co_await FadeTo(group, 1, updateFadeTime);
  co_await CoComplete();
  group->SetBlocksRaycasts(true);
}

// A card that shows the same thing already keeps it; those that nobody needs any more stand at the end.
void PromoCampaignsScroll::Place(size_t index) {
  const CampaignData& campaign = campaignsData[index];
  auto place = cards.begin() + static_cast<ptrdiff_t>(index);
  auto same = std::find_if(place, cards.end(), [&](const auto& card) { return card->Shows(campaign); });
  if (same != cards.end()) {
    std::rotate(place, same, same + 1);
  } else {
    auto* card = campaignsConfig->Find(campaign.Type())->Template.Build<PromoCampaignBase>(cardsPlace);
    card->ButtonClicked.Subscribe(this, &PromoCampaignsScroll::OnButtonClick);
    cards.insert(place, card);
  }
  cards[index]->Renew(campaign);
}

void PromoCampaignsScroll::Lay(int campaign) {
  auto found = std::ranges::find_if(cards, [=](const auto& card) { return card->Campaign().Id == campaign; });
  auto middle = found == cards.end() ? 0 : found - cards.begin();
  Arrange({cards.begin(), cards.end()}, static_cast<int>(middle), static_cast<float>(middle));
}

void PromoCampaignsScroll::Remove(size_t index) {
  if (cards[index]) cards[index]->Host()->Destroy();
  cards.erase(cards.begin() + static_cast<ptrdiff_t>(index));
}

Routine PromoCampaignsScroll::CoComplete() {
  for (;;) {
    auto done = std::ranges::find_if(campaignsData, &IsDone);
    if (done == campaignsData.end()) co_return;
    auto index = done - campaignsData.begin();
    co_await Seconds(animationDelay);
    if (index != currentPageIndex) {
      Arrange({cards.begin(), cards.end()}, static_cast<int>(index), static_cast<float>(currentPageIndex));
      co_await Seconds(moveTime);
    }
    co_await cards[index]->CoComplete();
    GetModel<PromoCampaignsModel>()->DeleteCampaign(campaignsData[index].Id);
    campaignsData.erase(campaignsData.begin() + index);
    Remove(static_cast<size_t>(index));
    if (cards.empty()) co_return AllCampaignsCompleted.Raise();
    // The next one comes in from its side; after the last one, the one before it.
    auto next = std::min<ptrdiff_t>(index, std::ssize(cards) - 1);
    Arrange({cards.begin(), cards.end()}, static_cast<int>(next),
            static_cast<float>(next == index ? next - 1 : next + 1));
    co_await Seconds(moveTime);
  }
}

void PromoCampaignsScroll::Deactivate() {
  StopRoutines();
  for (const auto& card : cards) card->Deactivate();
  if (std::ranges::any_of(campaignsData, &IsDone)) isFilled = false;  // the next visit shows the others
  group->SetAlpha(1);
  group->SetBlocksRaycasts(true);
}

}  // namespace features::promo
