#include "slots/cascade/CascadeOutput.h"

#include "engine/base/Lists.h"
#include "engine/base/Text.h"

namespace slots {
namespace {

// "5" and "Multiplier|5" become "x5", anything else nothing.
void WriteMultipliers(std::vector<std::string>& texts) {
  constexpr std::string_view kind = "Multiplier|";
  for (std::string& text : texts) {
    long long value = engine::ParseWhole(text.starts_with(kind) ? text.substr(kind.size()) : text).value_or(0);
    text = value > 0 ? "x" + std::to_string(value) : "";
  }
}

}  // namespace

CascadeWinCombination::CascadeWinCombination() {
  if (!Positions.empty()) return;
  SymbolId = field("symbol_id", SymbolId);
  WinAmount = field("win_amount", WinAmount);
  Positions = ReadValue<std::vector<int>>(raw("positions"));
}

CascadeStep::CascadeStep() {
  if (WinAmount == 0) WinAmount = field("win_amount");
  if (Removed.empty())
    for (const CascadeWinCombination& one : WinCombinations) AddRangeUnique(Removed, one.Positions);
  WriteMultipliers(WindowMiscAfter);
}

CascadeOutput::CascadeOutput() {
  if (WindowMisc.empty()) WindowMisc = ReadValue<std::vector<std::string>>(raw("initial_windowmisc"));
  WriteMultipliers(WindowMisc);
  std::erase_if(Cascades, [this](const CascadeStep& step) { return step.WindowAfter.size() < Window.size(); });
  auto isOff = [this](int cell) { return cell < 0 || static_cast<size_t>(cell) >= Window.size(); };
  for (CascadeStep& step : Cascades) {
    std::erase_if(step.Removed, isOff);
    for (CascadeWinCombination& one : step.WinCombinations) std::erase_if(one.Positions, isOff);
  }
  if (Special && Special->Win == 0) Special->Win = field("scatter_win");
  SpinWin = CumulWin;
  if (IsFreeSpin()) SpinWin = field("fspin_win");
  if (IsFreeSpin() && SpinWin == 0) SpinWin = field("current_win");
}

int CascadeOutput::MultiplierOf(const std::string& text) {
  return text.empty() ? 0 : static_cast<int>(engine::ParseWhole(text.substr(1)).value_or(0));
}

}  // namespace slots
