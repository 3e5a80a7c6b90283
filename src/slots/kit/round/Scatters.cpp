#include "slots/kit/round/Scatters.h"

#include "engine/base/Decimal.h"

namespace slots {

std::vector<int> ScattersOf(const LineSlotView& view, const LineOutput& result) {
  const std::vector<int>& window = result.LastWindow();
  auto isScatter = [&](int cell) {
    return cell >= 0 && cell < std::ssize(window) && view.Config()->IsScatter(window[cell]);
  };
  if (result.Special && !result.Special->Pos.empty() && std::ranges::all_of(result.Special->Pos, isScatter))
    return result.Special->Pos;
  std::vector<int> cells;
  for (int cell = 0; cell < std::ssize(window); ++cell)
    if (isScatter(cell)) cells.push_back(cell);
  return cells;
}

bool ScattersPay(LineSlotView& view) {
  view.Won().Turn(&view.Anticipation());
  return view.Won().Left() > 0;
}

void CountMore(LineOutput& result) {
  if (result.Mode != "FG" || !result.Special) return;
  const Json special = raw("special");
  std::optional<int> more;
  for (const Json& one : special.IsObject() ? std::vector{special} : special.Items())
    for (const char* key : {"fs_triggered", "fs_retriggered"})
      if (one.Has(key) && more.value_or(0) == 0) more = ReadValue<int>(one[key]);
  if (more) result.Special->FsWin = *more;
}

}  // namespace slots
