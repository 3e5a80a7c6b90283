#include "slots/config/SlotSymbolTables.h"

namespace slots {

int SlotInnerSymbols::GetRandomInnerSymbolId() const { return Random::Shared().Pick(innerSymbols, -1); }

int SlotInnerSymbols::GetSubstitutionSymbolId() const {
  WeightedTable<int> table;
  for (const auto& one : substitutionSymbols) table.Add(one.Id, one.Probability);
  const int* drawn = table.Draw();
  return drawn ? *drawn : -1;
}

std::string SlotPrizeProbabilities::GetRandomSymbolMetaFromConfig() const {
  WeightedTable<std::string> table;
  for (const auto& one : Probabilities) table.Add(one.prize, one.probability);
  const std::string* drawn = table.Draw();
  return "Prize|" + (drawn ? *drawn : "");
}

const SymbolLabelData* SymbolLabelConfig::GetLabelData(std::string_view name) const {
  auto label = std::find_if(labels.begin(), labels.end(), [&](const auto& one) { return one.Name == name; });
  return label == labels.end() ? nullptr : &*label;
}

}  // namespace slots
