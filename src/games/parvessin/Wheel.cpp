#include "games/parvessin/Wheel.h"

#include "services/text/NumberFormatHelper.h"

namespace games::parvessin {
namespace {
const Component::Known<ParvessinWheel> wheelComponent("ParvessinWheel");
const Component::Known<ParvessinRulesWheelController> rulesWheel("ParvessinRulesWheelController");
}  // namespace

std::vector<std::string> WheelTexts(int input, float bet) {
  std::vector<std::string> texts;
  for (int prize : WheelPrizesByInput.at(static_cast<size_t>(input - 1)))
    texts.push_back(prize == bonus ? "BONUS" : input == 4 ? "x" + std::to_string(prize) : services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(bet * static_cast<float>(prize)));
  return texts;
}

void ParvessinWheel::OnStart() { wheel->Landed.Subscribe(this, &ParvessinWheel::OnLanded); }

void ParvessinWheel::OnFrame() {
  if (!isWheelSpinning) disc->SetRotation(disc->Rect().rotation - 360 * Time().delta / WheelSpinSpeed);
}

void ParvessinWheel::UpdateWheelPrizes(int newInput, float newBet) {
  input = newInput;
  bet = newBet;
  if (isWheelSpinning) return;
  wheel->SetTexts(WheelTexts(input, bet));
  if (static_cast<size_t>(input) <= styles.size()) ColorTo(rim, styles[static_cast<size_t>(input - 1)], 0.5f);
}

// A prize that isn't on it: the first that wins the bet alone.
Routine ParvessinWheel::SpinWheel(int prize) {
  const auto& prizes = WheelPrizesByInput.at(static_cast<size_t>(input - 1));
  auto sector = std::ranges::find(prizes, prize);
  if (sector == prizes.end()) sector = std::ranges::find(prizes, 1);
  if (sector == prizes.end()) co_return;
  isWheelSpinning = true;
  chosen = prize;
  game->sounds.Play(input == 4 ? "wheel_long" : "wheel_short");
  co_await wheel->CoTurn(static_cast<int>(sector - prizes.begin()));
  wheel->Stop();  // and its light goes out
  isWheelSpinning = false;
  UpdateWheelPrizes(input, bet);
}

void ParvessinWheel::StopWheel() {
  StopRoutines();
  wheel->Stop();
  isWheelSpinning = false;
}

// ---- the rules

void ParvessinRulesWheelController::OnCreate() {
  if (auto* presenter = GetInParents<play::RulesBetPagePresenter>()) presenter->BetChanged.Subscribe(this, &ParvessinRulesWheelController::ChangeBet);
  nextButton->Clicked.Subscribe(this, &ParvessinRulesWheelController::WheelLevelIncreased);
  prevButton->Clicked.Subscribe(this, &ParvessinRulesWheelController::WheelLevelDecreased);
  ChangeWheelLevel(0);
}

void ParvessinRulesWheelController::ChangeWheelLevel(int by) {
  currentLevel = std::clamp(currentLevel + by, 1, 3);
  counter->SetText(std::to_string(currentLevel));
  prevButton->SetInteractable(currentLevel > 1);
  nextButton->SetInteractable(currentLevel < 3);
  UpdateWheel();
}

void ParvessinRulesWheelController::UpdateWheel() { wheel->SetTexts(WheelTexts(currentLevel, currentBet)); }

}  // namespace games::parvessin
