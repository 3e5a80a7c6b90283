#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "slots/config/WeightedTable.h"

namespace slots {

struct SymbolProbabilityPair {
  int Id = field("id");
  int Probability = field("probability");
};

// A placeholder on the strips, and the symbols that can replace it.
struct SlotInnerSymbols {
  std::vector<int> innerSymbols = field("innerSymbols");
  std::vector<SymbolProbabilityPair> substitutionSymbols = field("substitutionSymbols");

  int GetRandomInnerSymbolId() const;   // -1 without any
  int GetSubstitutionSymbolId() const;  // drawn by weight
};

struct PrizeProbabilityData {
  std::string prize = field("prize");
  int probability = field("probability");
};

// Random prizes for symbols that only pass by.
struct SlotPrizeProbabilities {
  std::vector<PrizeProbabilityData> Probabilities = field("probabilities");

  std::string GetRandomSymbolMetaFromConfig() const;  // "Prize|" and the prize
};

// A label on a symbol, by its name.
struct SymbolLabelData {
  std::string Name = field("name");
  int AnimationId = field("animationId");
  std::string Icon = field("icon");
};
struct SymbolLabelConfig {
  std::vector<SymbolLabelData> labels = field("labels");
  const SymbolLabelData* GetLabelData(std::string_view name) const;
};

}  // namespace slots
