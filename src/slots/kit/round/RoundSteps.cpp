#include "slots/kit/round/RoundSteps.h"

#include "engine/base/Decimal.h"
#include "engine/scene/StopAll.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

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
}

bool RoundSteps::TakeForcedStop() {
  bool isTaken = false;
  for (size_t i = 0; i < entries.size(); ++i)
    if (Ref<SpinFeature> step = entries[i].step)
      Guarded("a step that is hurried", [&] { isTaken |= step->OnForcedStop(); });
  return isTaken;
}

Routine RoundSteps::CoPlay(When when, LineOutputPtr result) {
  for (size_t i = 0; result && i < entries.size(); ++i) {
    Ref<SpinFeature> step = entries[i].step;
    if (!step || step->when != when || !step->IsActive() || std::exchange(entries[i].hasPlayed, true)) continue;
    view->Won().Turn(step);
    playing = step;
    run = {};
    if (view->HasWindow()) Guarded("a step of a round", [&] { run = step->CoPlay(result); });
    co_await run;
    skip.Stop();
    playing = nullptr;
    // A step that has failed must not leave anything open.
    if (step && HasFailed(run)) Guarded("a step that failed", [&] { step->Stop(); });
    co_await view->Won().CoSettle(step);
  }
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
    if (one.step && one.step->IsActive())
      Guarded("what a step shows at rest", [&] {
        for (LineWin& win : one.step->AtRest(result)) wins.push_back(std::move(win));
      });
  return wins;
}

bool RoundSteps::StayLit() const {
  return std::ranges::any_of(entries, [](const Entry& one) { return one.step && one.step->StaysLit(); });
}

std::vector<WinTracker::Part> RoundSteps::PartsOf(const LineOutput& result, When when) const {
  std::vector<WinTracker::Part> parts;
  for (const Entry& one : entries)
    if (one.step && one.step->when == when && one.step->IsActive())
      Guarded("what a step of a round brings", [&] {
        parts.push_back(
            {one.step, {one.step->WinAmount(result), one.step->Guesses(result)}, one.step->BigWinGroupOf(result)});
      });
  return parts;
}

void RoundSteps::Skip() {
  if (playing && playing->tapSkips && !skip.IsRunning()) skip = CoSkip();
}

// Shortens all pauses of the step that plays. Each still lasts a moment, so that the player can read what is shown.
Routine RoundSteps::CoSkip() {
  constexpr double shortest = 0.25;
  for (;;) {
    ShortenPause(run, shortest);
    co_await NextFrame();
  }
}

}  // namespace slots
