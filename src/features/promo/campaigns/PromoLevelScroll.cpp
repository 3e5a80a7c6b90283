#include "features/promo/campaigns/PromoLevelScroll.h"

#include "core/market/CountryContainer.h"
#include "engine/files/Preferences.h"
#include "features/promo/prizes/PrizeFlights.h"
#include "services/text/MoneyText.h"

namespace features::promo {
namespace {

const Component::Known<PromoPrizeLevel> levelKnown;
const Component::Known<PromoLevelScroll> known;

constexpr float moveTime = 0.5f, goneTime = 0.4f, shineTime = 1;

}  // namespace

void PromoPrizeLevel::UpdateData(const PromoCampaignLevel& level, bool isCashback) {
  bool hasBar = isCashback && (level.Current || level.Completed) && !level.Confirmed;
  if (isCashback || level.Max.value_or(0) > 0) {
    bool isSignFirst = CountryContainer::Current().currencyFormat.isCurrencySignFirst;  // else it stands behind both
    std::string from = isSignFirst ? MoneyText(level.Min) : AmountText(level.Min);
    amount->SetText(isCashback ? MoneyText(level.Sum) : from + " – " + MoneyText(*level.Max));
  } else {
    amount->SetTerm("PromoLevelDeposit_From");
    amount->SetParameters({MoneyText(level.Min)});
  }
  amount->Host()->SetActive(!hasBar);
  prizes->UpdateData(level.Prizes);
  if (hasBar) progressBar->ShowMoney(level.CurrentSum, level.Sum);
  else progressBar->HideProgressBar();
  done->SetActive(level.Completed && level.Confirmed);
}

void PromoLevelScroll::SetData(std::vector<PromoCampaignLevel> fresh, int centredId) {
  StopRoutines();  // what is shown belongs to the data it began with
  for (const auto& card : cards) KillTweens(card->Host());
  isFlying = false;
  levels = std::move(fresh);
  while (cards.size() > levels.size()) Remove(cards.size() - 1);
  while (cards.size() < levels.size()) cards.push_back(level.Build<PromoPrizeLevel>(cardsPlace));
  for (size_t i = 0; i < cards.size(); ++i) cards[i]->UpdateData(levels[i], isCashback);
  ChooseLevel(centredId);
}

void PromoLevelScroll::ChooseLevel(int levelId) {
  auto chosen = std::ranges::find(levels, levelId, &PromoCampaignLevel::Id);
  size_t index = chosen == levels.end() ? 0 : static_cast<size_t>(chosen - levels.begin());
  if (PageAmount() != std::ssize(cards) || currentPageIndex != static_cast<int>(index)) Center(index);
}

void PromoLevelScroll::Center(size_t index) {
  Arrange({cards.begin(), cards.end()}, static_cast<int>(index), static_cast<float>(currentPageIndex));
}

void PromoLevelScroll::Remove(size_t index) {
  auto place = static_cast<ptrdiff_t>(index);
  if (cards[index]) cards[index]->Host()->Destroy();
  cards.erase(cards.begin() + place);
  if (index < levels.size()) levels.erase(levels.begin() + place);
}

void PromoLevelScroll::Fly(const PromoPrizeLevel& card, Object* target) {
  isFlying = true;
  if (auto* flights = PrizeFlights::Find())
    flights->FlyPrizes(card.Prizes(), target, WhileAlive(this, [this] { isFlying = false; }));
  else isFlying = false;
}

Routine PromoLevelScroll::CoShowCompleted() {
  isFlying = false;  // of a visit that ended meanwhile
  while (HasUnseen()) {
    auto index = static_cast<size_t>(std::ranges::find_if(levels, &IsUnseen) - levels.begin());
    // One of deposits makes way for the next before it goes: that is what he can still pay for.
    const bool makesWay = !isCashback && std::cmp_equal(currentPageIndex, index) && index + 1 < cards.size();
    if (isCashback || makesWay) Center(index + makesWay);
    co_await Seconds(moveTime);
    cards[index]->PlayCompleteAnimation();
    if (isCashback) co_await Seconds(shineTime);
    bool gathers = isCashback && index > 0;
    if (!isCashback || gathers) Fly(*cards[index], gathers ? cards[index - 1]->Host() : nullptr);
    co_await Until([this] { return !isFlying; });

    levels[index].Confirmed = true;
    cards[index]->UpdateData(levels[index], isCashback);
    if (isCashback && !gathers) continue;  // the first one stays, and gathers what follows
    PromoCampaignLevel gone = levels[index];
    if (gathers) {
      std::swap(gone, levels[index - 1]);
      cards[index - 1]->UpdateData(levels[index - 1], isCashback);
    }
    co_await ScaleTo(cards[index]->Host(), 0, goneTime);
    Remove(index);
    if (std::cmp_greater(currentPageIndex, index)) --currentPageIndex;  // the one in the middle stays there
    if (!cards.empty()) Center(std::min(static_cast<size_t>(currentPageIndex), cards.size() - 1));
    LevelCompleted.Raise(gone);
  }
}

Routine PromoLevelScroll::CoHandOut() {
  co_await CoShowCompleted();
  if (!isCashback || cards.empty()) co_return;
  Center(0);
  co_await Seconds(moveTime);
  Fly(*cards[0], nullptr);
  co_await Until([this] { return !isFlying; });
}

// Once on each device: there is more beside what one sees.
void PromoLevelScroll::TryShowScrollTutorial() {
  std::string key = isCashback ? "PromoLevelTutorialShown_LevelCashback" : "PromoLevelTutorialShown_LevelDeposit";
  if (cards.size() < 2 || HasUnseen() || tutorial.IsAlive() || Preferences::Shared().GetInt(key)) return;
  tutorial = Sequence(this);
  tutorial.AppendInterval(moveTime * 2);
  tutorial.Append(MoveXTo(cardsPlace, -70, 0.6f).SetEase(Ease::OutQuad));
  tutorial.Append(MoveXTo(cardsPlace, 0, 0.5f).SetEase(Ease::InOutQuad));
  tutorial.AppendCallback([key] {
    Preferences::Shared().Set(key, 1);
    Preferences::Shared().Save();
  });
}

}  // namespace features::promo
