#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "play/records/WheelRecords.h"

// Pieces of answers that nothing reads yet.
namespace play {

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

// The answer to a turn of a wheel.
struct PlayGameResponse {
  Decimal betAmount = field("betAmount");
  Json input = raw("input");
  WheelConfig output = field("output");
  Decimal playPrize = field("playPrize");
};

}  // namespace play
