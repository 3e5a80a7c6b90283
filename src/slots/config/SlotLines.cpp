#include "slots/config/SlotLines.h"

namespace slots {
namespace {
const Component::Known<SlotLines> known;
}

const std::vector<int>* SlotWinLineConverter::GetLine(int id) const {
  auto line = std::find_if(lines.begin(), lines.end(), [&](const auto& one) { return one.LineId == id; });
  return line == lines.end() ? nullptr : &line->Symbols;
}

}  // namespace slots
