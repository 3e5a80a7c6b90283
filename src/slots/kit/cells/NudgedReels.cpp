#include "slots/kit/cells/NudgedReels.h"

#include "engine/base/Lists.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

template <class T> std::vector<T> ColumnOf(const std::vector<T>& window, int reel, int reels, int rows) {
  std::vector<T> column;
  for (int row = 0; row < rows; ++row)
    if (size_t cell = static_cast<size_t>(row * reels + reel); cell < window.size()) column.push_back(window[cell]);
  return column;
}

// What the window shows after `slipped` rows of a nudge that moves the reel by `total` rows: it begins with the column
// `before` and ends with `after`.
template <class T>
std::vector<T> Between(const std::vector<T>& before, const std::vector<T>& after, int total, int slipped) {
  int rows = static_cast<int>(before.size());
  if (std::ssize(after) != rows || !total) return before;
  total = std::clamp(total, -rows, rows);
  slipped = std::clamp(slipped, std::min(total, 0), std::max(total, 0));
  std::vector<T> strip = before;
  if (total > 0) strip.insert(strip.begin(), after.begin(), after.begin() + total);
  else strip.insert(strip.end(), after.end() + total, after.end());
  auto from = strip.begin() + (std::max(total, 0) - slipped);
  return {from, from + rows};
}

}  // namespace

void NudgedReels::OnSpin() {
  nudged.clear();
  moving = 0;
}

void NudgedReels::Stop() {
  SpinFeature::Stop();
  for (auto [reel, place] : places)
    if (ReelBase* one = View()->ReelsSpinner()->ReelAt(reel)) one->Body()->SetPosition(place);
  places.clear();
  moving = 0;
}

Routine NudgedReels::CoPlay(LineOutputPtr result) {
  std::vector<Nudge> slips = NudgesOf(*result);
  if (slips.empty()) co_return;
  for (const Nudge& slip : slips) {
    co_await CoShake(slip.shaking);
    co_await CoNudge(result, slip.rows);
  }
  Settle(*result);
}

// The reels shake more and more, and then less again.
Routine NudgedReels::CoShake(std::vector<int> reels) {
  std::erase_if(reels, [this](int reel) { return !View()->ReelsSpinner()->ReelAt(reel); });
  if (reels.empty()) co_return;
  View()->PlaySound("Reel_Shake");
  for (int reel : reels) places[reel] = View()->ReelsSpinner()->ReelAt(reel)->Body()->Rect().position;
  for (float time = 0; time < shakeTime; time += Time().delta) {
    float swell = 1 - std::abs(2 * time / shakeTime - 1), phase = std::fmod(time, shakePeriod) / shakePeriod;
    for (auto [reel, place] : places)
      View()->ReelsSpinner()->ReelAt(reel)->Body()->SetPosition(
          place + Vec2{0, shakeDistance / 2 * swell * (1 - std::abs(4 * phase - 2))});
    co_await NextFrame();
  }
  for (auto [reel, place] : places) View()->ReelsSpinner()->ReelAt(reel)->Body()->SetPosition(place);
  places.clear();
}

int NudgedReels::Total(const LineOutput& result, int reel) const {
  int total = 0;
  for (const Nudge& slip : NudgesOf(result))
    if (static_cast<size_t>(reel) < slip.rows.size()) total += slip.rows[reel];
  return total;
}

Routine NudgedReels::CoNudge(LineOutputPtr result, std::vector<int> rows) {
  int reels = View()->Config()->reelsAmount;
  nudged.resize(static_cast<size_t>(reels));
  rows.resize(static_cast<size_t>(reels));
  bool isHeard = false;  // reels that are nudged together share one sound
  for (int i = 0; i < reels; ++i) {
    size_t at = static_cast<size_t>(i);
    ReelBase* reel = View()->ReelsSpinner()->ReelAt(i);
    int height = View()->Config()->RowsOn(i), total = Total(*result, i);
    rows[at] = std::clamp(rows[at], -height, height);
    if (!rows[at] || !reel) continue;
    nudged[at] += rows[at];
    auto column = [&](const auto& before, const auto& after) {
      return Between(ColumnOf(before, i, reels, height), ColumnOf(after, i, reels, height), total, nudged[at]);
    };
    std::vector<int> window = column(result->Window, result->LastWindow());
    std::vector<std::string> texts = column(Texts(*result, false), Texts(*result, true));
    if (std::ssize(window) < height) continue;  // the answer doesn't say which symbols come in
    if (!std::exchange(isHeard, true)) View()->PlaySound(sound, true, pulls++ % 5);
    ++moving;
    reel->HideAllTwins();  // copies of symbols that were just animated would not move with the reel
    reel->NudgeReel(rows[at], window, texts, nudgeTime, Curve(ease), [this](int) { moving = std::max(0, moving - 1); });
  }
  while (moving) co_await NextFrame();
}

void NudgedReels::Settle(const LineOutput& result) {
  const std::vector<int>& window = result.LastWindow();
  std::vector<std::string> texts = Texts(result, true);
  int reels = View()->Config()->reelsAmount;
  for (size_t cell = 0; cell < window.size(); ++cell) {
    ReelBase* reel = View()->ReelsSpinner()->ReelAt(static_cast<int>(cell) % reels);
    int row = static_cast<int>(cell) / reels;
    SymbolContainer* symbol = reel ? reel->GetSymbolOnReel(row) : nullptr;
    std::string text = At(texts, cell);
    if (symbol &&
        (symbol->SymbolId() != window[cell] || (!text.empty() && symbol->SymbolIconWithMeta()->SlotMeta != text)))
      reel->UpdateSymbolData(row, window[cell], text);
  }
  View()->SetFinalSymbols(window);  // if the next spin is refused, the reels stop on these again
  View()->ReelsSpinner()->SetSymbolMeta(std::move(texts));
}

}  // namespace slots
