#include "slots/kit/round/RoundSteps.h"

#include "engine/base/Decimal.h"
#include "engine/scene/StopAll.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

Decimal WinOf(const SpinFeature& step, const LineOutput& result) {
  Decimal win = 0;
  Guarded("what a step of a round wins", [&] { win = step.WinOf(result); });
  return std::max<Decimal>(0, win);
}

}  // namespace

void RoundSteps::Open(LineSlotView* on) {
  view = on;
  entries.clear();
  auto order = [](const Entry& one) { return one.step->order; };
  for (SpinFeature* step : view->GetAllBelow<SpinFeature>())
    entries.insert(std::ranges::upper_bound(entries, step->order, {}, order), {step});
}

void RoundSteps::Close() {
  StopRoutines();
  for (const Entry& one : entries)
    if (one.step) one.step->Stop();
  playing = nullptr;
}

void RoundSteps::Begin() {
  End();
  for (Entry& one : entries) one.hasPlayed = false;
}

void RoundSteps::End() {
  StopRoutines();
  if (run.IsRunning() && playing) playing->Stop();
  playing = nullptr;
  awaitsFeast = false;
}

Routine RoundSteps::CoPlay(When when, LineOutputPtr result) {
  for (size_t i = 0; result && i < entries.size(); ++i) {
    Ref<SpinFeature> step = entries[i].step;
    if (!step || step->when != when || !step->IsActive() || std::exchange(entries[i].hasPlayed, true)) continue;
    const SlotDataStorage& storage = *view->DataStorage();
    const Feast feast = step->FeastOf(*result);
    const Decimal win = WinOf(*step, *result), all = feast == Feast::Own ? win : WonTogether(feast, *result);
    awaitsFeast = win > 0 && view->IsBigWin(all);
    const Decimal after = storage.Win() + (awaitsFeast ? all : win);
    playing = step;
    run = {};
    if (view->HasWindow()) Guarded("a step of a round", [&] { run = step->CoPlay(result); });
    co_await run;
    hurry.Stop();
    playing = nullptr;
    if (step && HasFailed(run))
      Guarded("a step that failed", [&] { step->Stop(); });  // what it has opened must not stay
    if (std::exchange(awaitsFeast, false) && GoesOn(feast, when, *result)) continue;
    if (Decimal missing = after - storage.Win(); missing > Decimal()) co_await view->CoShowWin(missing);
  }
}

// Whether more is still to show of a win that this moment has brought a part of.
bool RoundSteps::GoesOn(Feast feast, When now, const LineOutput& result) const {
  if (feast == Feast::Own) return false;
  bool areLinesToCome = feast == Feast::Lines && now < When::AfterLines && !result.LineWins.empty();
  return areLinesToCome || StillToWin(result, feast) > 0;
}

void RoundSteps::BeginWithLines(LineOutputPtr result) {
  StopWithLines();
  for (size_t i = 0; result && i < entries.size(); ++i) {
    Ref<SpinFeature> step = entries[i].step;
    if (!step || step->when != When::WithLines || !step->IsActive()) continue;
    Guarded("a step beside the lines", [&] { withLines.emplace_back(step, step->CoPlay(result)); });
  }
}

Routine RoundSteps::CoEndWithLines() {
  for (size_t i = 0; i < withLines.size(); ++i) {
    Routine one = withLines[i].second;
    co_await one;
  }
  StopWithLines();
}

void RoundSteps::StopWithLines() {
  for (const auto& [step, run] : std::exchange(withLines, {}))
    if (step) Guarded("a step beside the lines", [&] { step->Stop(); });
}

bool RoundSteps::AreDue(When when, const LineOutput& result) const {
  return std::ranges::any_of(
      entries, [&](const Entry& one) { return one.step && one.step->when == when && one.step->IsDue(result); });
}

std::vector<LineWin> RoundSteps::AtRest(const LineOutput& result) const {
  std::vector<LineWin> wins = result.LineWins;
  for (const Entry& one : entries)
    if (one.step && one.step->IsActive()) Guarded("what a step shows at rest", [&] {
      for (LineWin& win : one.step->AtRest(result)) wins.push_back(std::move(win));
    });
  return wins;
}

bool RoundSteps::StayLit() const {
  return std::ranges::any_of(entries, [](const Entry& one) { return one.step && one.step->StaysLit(); });
}

template <class Which> Decimal RoundSteps::WinOfThose(const LineOutput& result, Which which) const {
  Decimal sum;
  for (const Entry& one : entries)
    if (one.step && one.step->IsActive() && one.step->when != When::Called && which(one))
      sum += WinOf(*one.step, result);
  return sum;
}

Decimal RoundSteps::StillToWin(const LineOutput& result, std::optional<Feast> feast) const {
  return WinOfThose(result, [&](const Entry& one) {
    return !one.hasPlayed && (!feast || one.step->FeastOf(result) == *feast);
  });
}

Decimal RoundSteps::WonTogether(Feast feast, const LineOutput& result) const {
  Decimal steps = WinOfThose(result, [&](const Entry& one) { return one.step->FeastOf(result) == feast; });
  return feast == Feast::Lines && steps > 0 ? steps + SumOf(result.LineWins) : steps;
}

void RoundSteps::Hurry() {
  if (playing && playing->tapHurries && !hurry.IsRunning()) hurry = CoHurry();
}

Routine RoundSteps::CoHurry() {
  for (;;) {
    EndPause(run);
    co_await NextFrame();
  }
}

}  // namespace slots
