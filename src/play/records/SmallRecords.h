#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/data/Field.h"

namespace play {

// Pieces of games' results.
struct ConsolationWins {  // one symbol that pays by itself
  Decimal win = field("win");
  int symb = field("symb");
  int position = field("position");
};
struct FromTo {  // a symbol that moves from one cell to another
  int From = field("from"), To = field("to");
};
struct MultiFromTo {  // several that become one
  std::vector<int> from = field("from");
  int to = field("to");
};
struct ReelSequencePair {
  int index = 0, symbolId = 0;
};

// How the all-or-nothing page is opened: with what amount, and where it leads on success and on failure.
struct ParamForAON {
  Decimal amount;
  PageId targetPage{};
  SubPageId targetSubPage{};
  PageId targetPageFail{};
  SubPageId targetSubPageFail{};
  bool recoveryCheckOnly = false;
  std::function<void(Decimal)> callback;
};

// The look of one numbered ball, and of a text: both name a text style.
struct MaterialDigitPair {
  unsigned digit = field("digit");
  std::string material = field("material");
};
struct TextToMaterialData {
  std::string text = field("text");
  std::string fontMaterial = field("fontMaterial");
};

struct MinMaxRange {
  float min = field("min");
  float max = field("max");
};

}  // namespace play
