#include "games/travessin/PrizePanels.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Lists.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/config/WeightedTable.h"

namespace games::travessin {
namespace {

const Component::Known<TravessinTopPrizePanel> panel;
const Component::Known<TravessinTopPrizePanelController> controller;

using Weights = std::vector<std::pair<int, int>>;
const Weights kinds = {{0, 2016}, {1, 5000}, {2, 200}, {3, 2784}};  // in the order of PrizeKind
const Weights numbers[] = {{{1, 720}, {5, 150}, {10, 70}, {15, 30}, {20, 15}, {25, 10}, {50, 5}},
                           {{2, 78}, {3, 18}, {5, 4}},
                           {{3, 20}, {5, 35}, {8, 30}, {10, 15}},
                           {{1, 65}, {2, 28}, {3, 7}}};

int Pick(const Weights& weights) {
  WeightedTable<int> table;
  for (auto [number, weight] : weights) table.Add(number, weight);
  return *table.Draw();
}

bool IsAmount(const TravessinPrize& prize) { return prize.Kind == PrizeKind::Cash || prize.Kind == PrizeKind::Other; }

}  // namespace

// ---- the panel of one reel

void TravessinTopPrizePanel::Show(const TravessinPrizeTextStyle& style, const std::string& text) {
  bool hasPicture = !style.Picture.empty();
  icon->Host()->SetActive(hasPicture);
  if (hasPicture) icon->SetPictureName(style.Picture);
  value->SetText(hasPicture ? "" : text);
  value->SetColor(style.Color);
  motion->Stop("empty");
  badge->Host()->Parent()->SetScale(1);
  badge->Host()->Parent()->SetActive(hasPicture && !text.empty());
  badge->SetText(text);
  name->SetTerm(style.Term);
}

void TravessinTopPrizePanel::SetLit(bool on) { FadeAnew(light, on ? 1 : 0, 0.25f); }

void TravessinTopPrizePanel::SetBadgeCount(int count) {
  badge->SetText(std::to_string(count));
  motion->Play("count");
  if (count < 1) motion->Play("empty");
}

Routine TravessinTopPrizePanel::CoFlip(std::function<void()> behind) {
  KillTweens(Host());
  const float size = Host()->Rect().scale.y;  // panels are smaller in landscape
  co_await ScaleTo(Host(), Vec2{0, size}, 0.12f).SetEase(Ease::InQuad);
  behind();
  co_await ScaleTo(Host(), size, 0.18f).SetEase(Ease::OutQuad);
}

// ---- all four panels

void TravessinTopPrizePanelController::Refresh(int reel) {
  auto prize = std::ranges::find(prizes, reel, &TravessinPrize::Reel);
  if (IsMystery(reel)) return GetPanel(reel)->Show(mystery, "");
  if (prize == prizes.end()) return GetPanel(reel)->Show(styles.at(0), "");
  const bool isAmount = IsAmount(*prize);
  const Decimal amount = shownBet == prizesBet ? prize->Value : (prize->Value * shownBet).DividedBy(prizesBet, 2);
  // Amounts have all their decimals here, as they have in WIN: 11.885 isn't 11.89.
  std::string text = isAmount ? services::NumberFormatHelper::Instance().GetExactCurrencyFormat(amount)
                     : prize->Kind == PrizeKind::Multiplier ? "×" + prize->Value.Trimmed().Text()
                                                            : std::to_string(static_cast<int>(prize->Value.ToDouble()));
  GetPanel(reel)->Show(styles.at(isAmount ? 0 : static_cast<size_t>(prize->Kind)), text);
}

void TravessinTopPrizePanelController::ShowPreviewPrizes(Decimal bet) {
  prizes.clear();
  for (int reel = 0; reel < reels; ++reel) {
    int kind = Pick(kinds);
    prizes.emplace_back(static_cast<PrizeKind>(kind), reel, Pick(numbers[kind]));
  }
  hidden.clear();
  awaited = -1;
  prizesBet = 1;
  shownBet = bet > 0 ? bet : 1;
  for (TravessinTopPrizePanel* one : panels) one->SetLit(false);  // prizes that were won in the spin before
  FadeIn();
}

void TravessinTopPrizePanelController::InitializeFromSpecialGame(const TravessinSpecialGame& game, Decimal bet) {
  auto config = core::Remote<TravessinMysteryConfig>(core::RemoteConfigParam::TravessinMystery);
  std::vector<TravessinPrize> before = std::exchange(prizes, game.Prizes);
  std::vector<int> candidates;
  for (const TravessinPrize& prize : prizes) candidates.push_back(prize.Reel);
  for (TravessinPrize& old : before) {  // a panel for which the casino has sent no new prize keeps the old one
    if (Contains(candidates, old.Reel)) continue;
    if (IsAmount(old) && bet > 0) old.Value = (old.Value * bet).DividedBy(prizesBet, 2);
    prizes.push_back(std::move(old));
  }
  bool isWon = std::ranges::any_of(prizes, [&](const TravessinPrize& prize) { return game.IsActivated(prize.Reel); });
  Random& random = Random::Shared();
  hidden = config.SelectReels(std::move(candidates), isWon, random.Range(0.0f, 1.0f),
                              [&](int count) { return random.Next(count); });
  awaited = hidden.empty() ? -1 : hidden.front();
  reveals.clear();
  prizesBet = shownBet = bet > 0 ? bet : 1;
  hasNew = true;
  if (!isSwapping || !fade.IsAlive()) FadeIn();
}

void TravessinTopPrizePanelController::UpdateBet(Decimal bet) {
  if (isSwapping || bet <= 0 || bet == shownBet) return;
  shownBet = bet;
  for (int reel = 0; reel < reels; ++reel) Refresh(reel);
}

void TravessinTopPrizePanelController::SetAlpha(float value) {
  alpha = value;
  for (TravessinTopPrizePanel* one : panels) one->SetContentAlpha(value);
}

void TravessinTopPrizePanelController::FadeOutPrizes() {
  CompletePrizeSwap();
  fade.Kill();
  isSwapping = true;
  hasNew = false;
  for (TravessinTopPrizePanel* one : panels) one->SetLit(false);
  fade = TweenValue(this, alpha, 0, 0.2f, [this](float to) { SetAlpha(to); }).OnComplete([this] {
    if (hasNew) FadeIn();
  });
}

void TravessinTopPrizePanelController::FadeIn() {
  fade.Kill();
  isSwapping = hasNew = false;
  for (int reel = 0; reel < reels; ++reel) Refresh(reel);
  fade = TweenValue(this, 0, 1, 0.3f, [this](float to) { SetAlpha(to); });
}

// Fades the prizes in again after `FadeOutPrizes`: the new ones, or the old ones if the casino has sent no others.
void TravessinTopPrizePanelController::CompletePrizeSwap() {
  if (isSwapping) FadeIn();
}

Routine TravessinTopPrizePanelController::CoReveal(int reel) {
  if (!IsMystery(reel)) {
    co_await reveals[reel];
    co_return;
  }
  std::erase(hidden, reel);
  co_await (reveals[reel] = GetPanel(reel)->CoFlip([this, reel] { Refresh(reel); }));
}

void TravessinTopPrizePanelController::FinishMysteries() {
  hidden.clear();
  for (int reel = 0; reel < reels; ++reel) Refresh(reel);
}

}  // namespace games::travessin
