#include "features/promo/campaigns/PromoCampaignBase.h"

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"
#include "features/promo/prizes/PrizeFlights.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"

namespace features::promo {
namespace {

const Component::Known<PromoCampaignBase> known;
constexpr float goneTime = 0.6f;

}  // namespace

void PromoCampaignBase::OnCreate() {
  button->Clicked.Subscribe(this, &PromoCampaignBase::OnClickNext);
  // Who has joined, and left the cashier without paying, finds the way back where he reads that his deposit is awaited.
  for (Object* awaits : {timer->Host(), depositMoreText.Get()})
    if (awaits) awaits->Need<Button>()->Clicked.Subscribe(this, &PromoCampaignBase::OnClickNext);
  Deactivate();
}

bool PromoCampaignBase::Shows(const CampaignData& other) const {
  // One that asks for deposits in order has a card for each of its steps.
  bool isOrdered = other.Type() == PromoCampaignType::OrderedDeposit;
  return campaignData.Id == other.Id && campaignData.Type() == other.Type() &&
         (!isOrdered || campaignData.PrizeLevels[0].Id == other.PrizeLevels[0].Id);
}

void PromoCampaignBase::UpdateData(const CampaignData& data) {
  StopRoutines();
  KillTweens(face);
  KillTweens(face->Host());
  face->SetAlpha(1);
  face->Host()->SetScale(1);
  campaignData = data;
  if (const auto* look = campaignsConfig->Find(data.Type())) {
    type->SetTerm(look->TypeLocKey);
    bool isActive = data.Status() == PromoCampaignStatus::Active;
    const std::string& name = isActive ? look->ActiveButtonNameLocKey : look->ButtonNameLocKey;
    if (!name.empty()) buttonName->SetTerm(name);
  }
  title->SetText(data.Title);
  picture->Show(data.ImageUrlDay);
  const PromoCampaignLevel& first = data.PrizeLevels.front();
  Select(first, data.IsDeposit()                                ? first.Min
                : data.Type() == PromoCampaignType::CashbackBet ? first.Bet.value_or(0)
                                                                : 0);
  if (bonusScroll) bonusScroll->ChangeBonus(first.Prizes, true, true);
  ShowCondition();
}

// "UNTIL 5 JANUARY 18:00"
std::string PromoCampaignBase::FinishText(const std::string& milliseconds) {
  DateTime finish = GetTimeSince1970(std::string_view(milliseconds));
  return Upper(Term("PromoDate_To") + " " + DayAndMonth(finish)) + " " + finish.Text("HH:mm");
}

void PromoCampaignBase::ShowCondition() {
  const PromoCampaignLevel& level = campaignData.PrizeLevels.front();
  const auto* look = campaignsConfig->Find(campaignData.Type());
  const bool isSum = campaignData.Type() == PromoCampaignType::CashbackBetSum;
  if (condition && look) {
    Decimal amount = campaignData.IsDeposit() ? level.Min : isSum ? level.Sum : level.Bet.value_or(0);
    condition->SetTerm(look->ConditionLocKey);
    condition->SetParameters({MoneyText(amount), level.Count - level.CurrentCount});
  }
  if (!progressBar) return;
  if (isSum && level.CurrentSum > 0) progressBar->ShowMoney(level.CurrentSum, level.Sum);
  else progressBar->HideProgressBar();
}

void PromoCampaignBase::Select(const PromoCampaignLevel& level, const Decimal& amount) {
  selectedLevel = level;
  selectedAmount = amount;
  buttonName->SetParameters({MoneyText(amount)});  // a swipe over the levels changes it
  date->SetText(FinishText(campaignData.EndOf(level)));
  NamePrizes(level);
  ShowState();
}

void PromoCampaignBase::NamePrizes(const PromoCampaignLevel& level) {
  if (prizeNames) prizeNames->SetText(NamesOf(level.Prizes));
}

// While a deposit is awaited there is no button, but the time that is left for it; after the first prizes of a range, a
// line that more can be deposited.
void PromoCampaignBase::ShowState() {
  bool hasLevels = campaignData.Type() == PromoCampaignType::LevelDeposit;
  bool isDone = hasLevels ? selectedLevel->Completed : campaignData.Status() == PromoCampaignStatus::Completed;
  bool awaitsDeposit = campaignData.IsDeposit() && campaignData.HasJoined(*selectedLevel) && !isDone;
  bool hasMore = campaignData.Type() == PromoCampaignType::RangeDeposit &&
                 std::ranges::any_of(selectedLevel->Prizes, [](const auto& prize) {
                   return prize.UnconfirmedCount > 0 || prize.ReceivedCount > 0;
                 });
  button->Host()->SetActive(!isDone && !awaitsDeposit);
  completedText->SetActive(isDone);
  if (depositMoreText) depositMoreText->SetActive(awaitsDeposit && hasMore);
  timer->SetActive(awaitsDeposit && !hasMore);
  if (awaitsDeposit && !hasMore) timer->Init(campaignData.EndOf(*selectedLevel), true);
}

void PromoCampaignBase::OnClickNext() {
  if (selectedLevel) ButtonClicked.Raise(campaignData, *selectedLevel, selectedAmount);
}

// ---- in the middle, and beside it

void PromoCampaignBase::Renew(const CampaignData& data) {
  UpdateData(data);
  if (isActive) OnCenterItemChanged(true);  // new prizes fly in
}

void PromoCampaignBase::Activate(const Param& param) {
  bool was = isActive;
  DefaultCarouselPage::Activate(param);
  if (auto* group = Get<CanvasGroup>()) group->SetBlocksRaycasts(true);
  if (!was) OnCenterItemChanged(true);
}

void PromoCampaignBase::Deactivate() {
  bool was = isActive;
  DefaultCarouselPage::Deactivate();
  // A tap on it reaches the carousel, which brings it to the middle.
  if (auto* group = Get<CanvasGroup>()) group->SetBlocksRaycasts(false);
  if (!was) return;
  StopRoutines();
  OnCenterItemChanged(false);
}

// ---- the end

Routine PromoCampaignBase::CoComplete() {
  co_await CoHandOut();
  ScaleTo(face->Host(), 0.5f, goneTime).SetEase(Ease::InBack);
  co_await FadeTo(face, 0, goneTime);
}

Routine PromoCampaignBase::CoHandOut() {
  const PromoCampaignLevel& level = campaignData.PrizeLevels.front();
  auto unseen = UnseenPrizes(level);
  co_await CoFly(unseen.empty() ? level.Prizes : unseen);
}

Routine PromoCampaignBase::CoFly(std::vector<PromoCampaignPrize> prizes) {
  PromoItemBonusScroll* shown = Bonuses();
  auto* flights = PrizeFlights::Find();
  if (!shown || !flights) co_return;
  shown->ChangeBonus(prizes, true, true);
  co_await NextFrame();  // they have their places then
  isLanding = true;
  flights->FlyPrizes(*Bonuses()->Shown(), nullptr, WhileAlive(this, [this] { isLanding = false; }));
  co_await Until([this] { return !isLanding; });
}

}  // namespace features::promo
