#include "slots/kit/round/FreeSpinAward.h"

#include "slots/kit/cells/SymbolPopup.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<FreeSpinAward> known("FreeSpinAward");
using enum SlotWinLineAnimationType;
}  // namespace

FreeSpinAward::FreeSpinAward() = default;
FreeSpinAward::~FreeSpinAward() = default;

void FreeSpinAward::Init() {
  fsWin = 0;
  DestroyGame();
}

void FreeSpinAward::DestroyGame() {
  isRunning = false;
  StopRoutines();
  ReleaseReels();
  for (SlotGamePopup* popup : {scatterPopup.Get(), additionalFs.Get()})
    if (popup) popup->DeactivateFast();
  if (respins) respins->Close();
  if (prizeGames) prizeGames->Close();
}

void FreeSpinAward::StartGame(LineOutputPtr result, bool isStarted) {
  output = std::move(result);
  isRunning = true;
  fsWin = output ? WonSpins(*output) : 0;
  if (!CoAward(isStarted).IsRunning()) Finish();  // it can't run on a game that is switched off
}

void FreeSpinAward::Finish() {
  if (std::exchange(isRunning, false)) BonusGameFinished.Raise(output ? output->FsLeft : 0, false);
}

void FreeSpinAward::ShowScattersAnim() {
  if (!output) return;
  const std::vector<int>& window = output->LastWindow();
  for (size_t i = 0; i < window.size(); ++i)
    if (config->IsScatter(window[i]))
      ScattersFirstAnimationStarted.Raise(static_cast<int>(i) % config->reelsAmount,
                                          static_cast<int>(i) / config->reelsAmount);
  game->sounds.Play("Feature");
}

void FreeSpinAward::ShowScattersPopup() {
  ScatterPopupShown.Raise();
  game->sounds.Play("PU_Welcome");
  if (auto* drawing = dynamic_cast<SymbolPopup*>(scatterPopup.Get())) drawing->SetSymbol(output->SpecialSymbol());
  if (scatterPopup) scatterPopup->Activate(ShownSpins(false));
}

void FreeSpinAward::ShowAdditionalFreeSpinPopup() {
  ScatterPopupShown.Raise();
  game->sounds.Play("PU_Extra_Free_Spins");
  if (additionalFs) additionalFs->Activate(ShownSpins(true));
}

Routine FreeSpinAward::CoAward(bool isStarted) {
  bool byScatters = fsWin > 0 || (output && output->Special);  // also those that only pay
  if (byScatters) co_await CoScatters();
  if (fsWin && isStarted) co_await CoAdditionalAward();
  co_await CoFeatures();
  if (fsWin && !isStarted) co_await CoFirstAward();
  Finish();
}

Routine FreeSpinAward::CoFeatures() {
  if (expansion && output && output->SpecialSymbolWin() > 0)
    co_await expansion->CoPlay(output->SpecialSymbol(), output->SpecialSymbolWin(), {});
  if (respins) co_await respins->CoPlay(output);
  if (prizeGames) co_await prizeGames->CoPlay(output);
}

Routine FreeSpinAward::CoScatters() {
  if (countingTime) {
    co_await Seconds(*countingTime);
    co_return;
  }
  co_await Seconds(config->GetWinTime(Short));
  ShowScattersAnim();
  co_await Seconds(config->GetWinTime(Full));
}

Routine FreeSpinAward::CoFirstAward() {
  ShowScattersPopup();
  do co_await NextFrame();
  while (scatterPopup && scatterPopup->IsActive());
}

// The player may close it before its time.
Routine FreeSpinAward::CoAdditionalAward() {
  ShowAdditionalFreeSpinPopup();
  auto isOpen = [this] { return additionalFs && additionalFs->IsActive(); };
  float shown = 0;
  do {
    co_await NextFrame();
    shown += Time().delta;
  } while (shown < additionalFsTime && isOpen());
  if (isOpen()) additionalFs->Deactivate();
  while (isOpen()) co_await NextFrame();
  AdditionalFsAdded.Raise(output ? output->FsLeft : 0);
}

// ---- reels that turn again

LineSlotView& FreeSpinAward::View() const { return *GetInParents<LineSlotView>(); }

Routine FreeSpinAward::CoTurnAgain(LineOutputPtr result, std::vector<int> held, float seconds) {
  LineSlotView& view = View();
  auto& spinner = dynamic_cast<FlexReelsSpinner&>(*view.ReelsSpinner());
  isHolding = true;
  for (int reel : held) spinner.AddFreezeReel(reel);
  view.SpinReels();
  view.SetFinalSymbols(std::move(result), nullptr);
  if (spinner.TurningReels()) co_await Seconds(seconds);
  view.SetReelsStopping();
  while (spinner.TurningReels()) co_await NextFrame();
  view.SetReelsStopped();
  ReleaseReels();
}

void FreeSpinAward::ReleaseReels() {
  if (std::exchange(isHolding, false)) dynamic_cast<FlexReelsSpinner&>(*View().ReelsSpinner()).RemoveAllFreezeReels();
}

Routine FreeSpinAward::CoShowWins(std::vector<LineWin> wins, double sum) {
  if (wins.empty()) co_return;
  std::vector<int> lines, cells;
  std::vector<double> amounts;
  for (const LineWin& one : wins) lines.push_back(one.Line), cells.push_back(one.Pc), amounts.push_back(one.Win);
  isShowing = true;
  View().ShowWinLines(lines, cells, amounts, Full, [this] { isShowing = false; });
  while (isShowing) co_await NextFrame();
  isShowing = true;
  View().ShowWinAnimation(sum, View().DataStorage()->Bet(), true, [this](bool) { isShowing = false; });
  while (isShowing) co_await NextFrame();
}

}  // namespace slots
