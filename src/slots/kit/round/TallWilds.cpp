#include "slots/kit/round/TallWilds.h"

#include <set>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

namespace slots {
namespace {
const Component::Known<TallWildsView> known;
const Component::Known<TallWildsRules> rules;
}  // namespace

void TallWildsView::DestroyGame() {
  HideStacks();
  RevealingView::DestroyGame();
}

// Two wild cells above each other are one wild. A cell that is left over is half a wild, cut by the edge of the window.
// Usually that is the uppermost cell. But if the wilds have multipliers, the upper two cells belong together.
std::vector<int> TallWildsView::Landing(const LineOutput& output) const {
  std::vector<int> window = output.Window;
  bool isMultiplied = !Of<TallWildsOutput>(output).WildMultipliers.empty();
  size_t width = static_cast<size_t>(config->reelsAmount);
  for (size_t reel = 0; reel < width; ++reel)
    for (size_t cell = reel; cell < window.size(); cell += width) {
      size_t run = 0;
      while (cell + run * width < window.size() && window[cell + run * width] == wild) ++run;
      if (cell < width && run % 2 == 1 && (run == 1 || !isMultiplied)) window[cell] = lowerHalf;
      else if (run == 1) window[cell] = upperHalf;
      else if (run > 1) cell += width;
    }
  return window;
}

// ---- what has won

// Counts wild cells in pairs from below, as `Landing` does, and replaces the upper cell of a pair by the lower one.
// Ways that are equal after that are the same way.
void LeaveOutRepeatedWays(LineOutput& result, int wild, int width, Decimal paid) {
  if (SumOf(result.LineWins) <= paid) return;
  auto isWild = [&](int cell) { return cell < std::ssize(result.Window) && result.Window[cell] == wild; };
  std::set<std::vector<int>> seen;
  std::erase_if(result.LineWins, [&](const LineWin& one) {
    std::vector<int> way{one.WinningSymbol};
    for (int cell : one.WayPos) {
      int below = 0;
      while (isWild(cell) && isWild(cell + (below + 1) * width)) ++below;
      way.push_back(below % 2 ? cell + width : cell);
    }
    return !seen.insert(std::move(way)).second;
  });
}

RevealingView::Multipliers TallWildsView::KeptBack(const LineOutput& given) const {
  const auto& result = Of<TallWildsOutput>(given);
  Multipliers found;
  std::vector<int> landing = Landing(result);
  size_t width = static_cast<size_t>(config->reelsAmount);
  for (size_t cell = 0; cell < landing.size() && found.size() < result.WildMultipliers.size(); ++cell) {
    if (landing[cell] != wild) continue;
    if (cell + width < landing.size()) landing[cell + width] = -1;  // its lower half
    found.emplace_back(static_cast<int>(cell), result.WildMultipliers[found.size()]);
  }
  return found;
}

Routine TallWildsView::CoShowLines(SlotWinLineAnimationType type) {
  co_await CoReveal();
  ShowStacks(Of<TallWildsOutput>(*Output()));
  co_await LineSlotView::CoShowLines(type);
  HideStacks();
}

void TallWildsView::ShowStacks(const TallWildsOutput& result) {
  HideStacks();
  int width = config->reelsAmount, rows = config->symbolsPerReel;
  std::set<int> won;
  for (const LineWin& one : result.LineWins)
    for (int cell : CellsOf(one))
      if (size_t at = static_cast<size_t>(cell); at < result.Window.size() && result.Window[at] == best)
        won.insert(cell);
  for (int reel = 0; stacks && reel < width; ++reel)
    for (int row = 0, count; row < rows; row += count + 1) {
      count = 0;
      while (row + count < rows && won.contains(reel + (row + count) * width)) ++count;
      if (count < 2) continue;
      ReelBase* shown = reelsSpinner->ReelAt(reel);
      Object *upper = shown->GetTwinSymbol(row)->Host(), *lower = shown->GetTwinSymbol(row + count - 1)->Host();
      Object* one = Object::New("Stack", stacks);
      one->SetSize({upper->Size().x, upper->Size().y * static_cast<float>(count)});
      one->SetWorldPosition((upper->WorldCenter() + lower->WorldCenter()) / 2);
      one->Add<Image>()->SetPictureName("games/" + game->id + "/symbols/stack_" + std::to_string(count));
      ScaleTo(one, 1.07f, 0.3f).SetEase(Ease::InOutSine).SetLoops(6, Loops::Yoyo);
    }
}

void TallWildsView::HideStacks() {
  for (Object* one : stacks ? stacks->Children() : std::vector<Object*>()) one->Destroy();
}

void TallWildsView::SkipWinLineAnimation(bool isFast) {
  HideStacks();
  RevealingView::SkipWinLineAnimation(isFast);
}

// The multiplier of a wild counts for ways through either of its two cells.
void TallWildsRules::Complete(LineOutput& result, const PlayedSpin&) const {
  const int width = View()->Config()->reelsAmount;
  LeaveOutRepeatedWays(result, View()->As<TallWildsView>().Wild(), width,
                       result.CumulWin - static_cast<const TallWildsOutput&>(result).RespinsWin());
  for (auto [cell, times] : View()->As<TallWildsView>().KeptBack(result))
    result.MultipliedAt[cell] = result.MultipliedAt[cell + width] = times;
}

std::string TallWildsRules::LineSound(const std::vector<int>&, std::string) const {
  if (View()->As<TallWildsView>().ShowsStacks()) return "Winline_Stack";
  return Of<TallWildsOutput>(*View()->Output()).WildMultipliers.empty() ? "Winline" : "Winline_Multi";
}

}  // namespace slots
