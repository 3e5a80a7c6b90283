/*
 * Drives two kinds of campaign cards: one where the player chooses a deposit, and one with levels
 * of bets. In the first, the counter's amount and the strip of levels steer each other, and the
 * selected level follows the amount. The strip is optional there, and without it the card shows
 * unseen prizes itself. The second always has a strip and lets it return to the current level
 * after a look around. Both start their animations when centered and pass completed levels to the
 * model for deletion.
 */
#include "core/ControllersManager.h"
#include "engine/base/Lists.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "features/promo/campaigns/PromoAmountPanel.h"
#include "features/promo/campaigns/PromoCampaignBase.h"
#include "models/GameData.h"
#include "models/PromoCampaignsModel.h"

namespace features::promo {
namespace {

const Component::Known<PromoCampaignWithNumericPad> withPad;
const Component::Known<PromoCampaignLevelCashback> levelCashback;

CampaignAmounts AmountsOf(const CampaignData& campaign) {
  auto* payments = GetController<payments::PayInTransactionProxy>();
  return {campaign, payments ? payments->MaxDeposit() : Decimal()};
}

}  // namespace

// ---- an amount to choose

void PromoCampaignWithNumericPad::OnCreate() {
  PromoCampaignBase::OnCreate();
  counter->AmountChanged.Subscribe(this, &PromoCampaignWithNumericPad::OnAmountChanged);
  amountButton->Clicked.Subscribe(this, &PromoCampaignWithNumericPad::OnAmountClick);
  if (!levelsScroll) return;
  levelsScroll->PageChanges.Subscribe(this, &PromoCampaignWithNumericPad::OnLevelChosen);
  levelsScroll->LevelCompleted.Subscribe(this, &PromoCampaignWithNumericPad::OnLevelCompleted);
}

// Needs at least one level in the campaign, since the nearest one is looked up by index.
void PromoCampaignWithNumericPad::UpdateData(const CampaignData& data) {
  PromoCampaignBase::UpdateData(data);
  bonusAnimationPlayed = false;
  CampaignAmounts amounts = AmountsOf(data);
  // StartAmount reads campaignData rather than the argument, so the base call has to come before
  // it.
  Decimal start = StartAmount(amounts);
  counter->SetCounter(amounts, start);
  if (levelsScroll) {
    auto levels = data.PrizeLevels;
    SortBy(levels, &PromoCampaignLevel::Min);
    // The strip gets the completed levels too, while Levels() may lack them. Positions can differ
    // between the two, so the level is named by its Id.
    levelsScroll->SetData(std::move(levels), amounts.Levels()[amounts.NearestLevel(start)].Id);
  }
  OnAmountChanged(counter->SelectedAmount());
}

Decimal PromoCampaignWithNumericPad::StartAmount(const CampaignAmounts& amounts) const {
  // Levels() runs by amount, so this finds the lowest level that is activated and still open.
  for (const auto& level : amounts.Levels())
    if (levelsScroll && level.Activated && !level.Completed && level.Min > 0) return level.Min;
  return campaignData.Type() == PromoCampaignType::OrderedDeposit ? amounts.Min() : amounts.Initial();
}

void PromoCampaignWithNumericPad::OnAmountChanged(Decimal amount) {
  const CampaignAmounts& amounts = counter->Amounts();
  // An amount in a gap still selects a level, the one before the gap.
  const PromoCampaignLevel& level = amounts.Levels()[amounts.NearestLevel(amount)];
  Select(level, amount);
  if (levelsScroll) levelsScroll->ChooseLevel(level.Id);
}

// The player has chosen another level, by a swipe or a tap: the amount follows.
void PromoCampaignWithNumericPad::OnLevelChosen(int) {
  const PromoCampaignLevel* chosen = levelsScroll->CenteredLevel();
  // A strip that lands on the level already selected changes nothing, which keeps this handler and
  // OnAmountChanged from calling each other in circles. A completed level can be looked at, but
  // leaves the amount alone.
  if (chosen && selectedLevel && chosen->Id != selectedLevel->Id && !chosen->Completed)
    counter->SetAmount(chosen->Min, true);
}

void PromoCampaignWithNumericPad::OnLevelCompleted(const PromoCampaignLevel& level) {
  GetModel<PromoCampaignsModel>()->DeletePrizeLevel(campaignData.Id, level);
}

void PromoCampaignWithNumericPad::OnAmountClick() {
  counter->SetCounter(AmountsOf(campaignData), counter->SelectedAmount());  // the largest deposit may be known by now
  if (auto* panel = PromoAmountPanel::Find()) panel->Open(counter, campaignData.Title);
}

void PromoCampaignWithNumericPad::OnCenterItemChanged(bool centered) {
  // Stopping comes before the checks, so that a card moving out of the center stops its strip even
  // if the campaign is completed.
  if (!centered && levelsScroll) levelsScroll->StopRoutines();
  if (!centered || campaignData.Status() == PromoCampaignStatus::Completed) return;
  if (levelsScroll) {
    levelsScroll->CoShowCompleted();
    levelsScroll->TryShowScrollTutorial();
  } else if (!bonusAnimationPlayed && UnseenTimes(campaignData.PrizeLevels.front()) > 0) {
    // Set before the routine starts, so centering the card again during the flight doesn't start a
    // second one. UpdateData clears it.
    bonusAnimationPlayed = true;
    CoShowUnseen();
  }
}

Routine PromoCampaignWithNumericPad::CoShowUnseen() {
  const PromoCampaignLevel& level = campaignData.PrizeLevels.front();
  // Shows the deposit that earned the prizes: a divider of 20 and 3 unseen times give 60. After
  // the flight the counter returns to the minimum.
  if (level.Divider > 0) counter->ShowPaid(level.Divider * UnseenTimes(level));
  co_await CoFly(UnseenPrizes(level));
  counter->SetAmount(counter->Amounts().Min(), true);
}

Routine PromoCampaignWithNumericPad::CoHandOut() {
  if (levelsScroll) co_await levelsScroll->CoHandOut();
  else co_await PromoCampaignBase::CoHandOut();
}

// ---- levels of bets

void PromoCampaignLevelCashback::OnCreate() {
  PromoCampaignBase::OnCreate();
  levelsScroll->PageChanges.Subscribe(this, &PromoCampaignLevelCashback::OnLevelChanged);
  levelsScroll->LevelCompleted.Subscribe(this, &PromoCampaignLevelCashback::OnLevelCompleted);
}

void PromoCampaignLevelCashback::UpdateData(const CampaignData& data) {
  PromoCampaignBase::UpdateData(data);
  const auto& levels = data.PrizeLevels;
  auto open = std::ranges::find(levels, false, &PromoCampaignLevel::Completed);
  // A cashback level depends on bets, not on a deposit, so the amount is 0. With all levels
  // completed nothing is selected here.
  if (open != levels.end()) Select(*open, 0);
  auto current = std::ranges::find(levels, true, &PromoCampaignLevel::Current);
  isUnderway = current != levels.end();
  // With no level underway the strip opens on the second one, or on the first if it is alone. The
  // list must not be empty.
  currentLevel = isUnderway ? current->Id : levels[std::min<size_t>(1, levels.size() - 1)].Id;
  levelsScroll->SetData(levels, currentLevel);
  NamePrizes(*levelsScroll->CenteredLevel());
}

void PromoCampaignLevelCashback::OnCenterItemChanged(bool centered) {
  if (!centered) levelsScroll->StopRoutines();
  if (!centered || campaignData.Status() == PromoCampaignStatus::Completed) return;
  levelsScroll->CoShowCompleted();
  levelsScroll->TryShowScrollTutorial();
}

void PromoCampaignLevelCashback::OnLevelChanged(int) {
  // Each move drops the pending return, so the delay runs anew from the last one.
  wayBack.Kill();
  const PromoCampaignLevel* centered = levelsScroll->CenteredLevel();
  if (centered) NamePrizes(*centered);
  if (!isUnderway || !centered || centered->Id == currentLevel) return;
  wayBack = CallLater(this, scrollBackDelay, [this] {
    // Asked when the delay is over, not when it starts: unseen prizes at that moment keep the
    // strip where it is.
    if (!levelsScroll->HasUnseen()) levelsScroll->ChooseLevel(currentLevel);
  });
}

void PromoCampaignLevelCashback::OnLevelCompleted(const PromoCampaignLevel& level) {
  GetModel<PromoCampaignsModel>()->DeletePrizeLevel(campaignData.Id, level);
}

Routine PromoCampaignLevelCashback::CoHandOut() { co_await levelsScroll->CoHandOut(); }

}  // namespace features::promo
