#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace slots {

NAMED_ENUM(SlotSymbolType, Low = 0, High = 1, Wild = 2, Scatter = 3, Prize = 4, Jackpot = 5, Special = 6, Activator = 7,
           WildPrize = 8, Blank = 9, Multiplier = 10)

// How many cells of a flex reel a symbol covers.
NAMED_ENUM(SlotSymbolSizeFlexType, None = 0, Single = 1, Double = 2, Triple = 3, Quadruple = 4, Quintuple = 5)

// Which part of a tall symbol a cell of a classic reel shows.
NAMED_ENUM(SlotSymbolSizeType, Single = 0, DoubleTop = 1, DoubleBottom = 2, TripleTop = 3, TripleMiddle = 4,
           TripleBottom = 5, QuadrupleTop = 6, QuadrupleTopMid = 7, QuadrupleBottomMid = 8, QuadrupleBottom = 9)

// What happens when a symbol lands: a sound, an animation, or both (`Whole`). `Usual`: both for scatters and prizes
// only.
NAMED_ENUM(LandAnimation, Usual = 0, None = 1, Heard = 2, Moving = 3, Whole = 4)

// A symbol of a game.
struct SlotIcon {
  std::string Icon = field("icon");
  int Id = field("id");
  SlotSymbolType SymbolType = field("type", SlotSymbolType::Low);
  SlotSymbolSizeFlexType Size = field("size", SlotSymbolSizeFlexType::Single);
  std::string BlurredIcon = field("blurred");  // shown while the reel turns
  slots::LandAnimation LandAnimation = field("landAnimation", slots::LandAnimation::Usual);
  bool LandAnimationOnLastReel = field("landAnimationOnLastReel", true);  // also on the last reel
  bool LandAnimationInVain = field("landAnimationInVain", true);          // also if it can't bring a feature any more
};

// A symbol in a cell, with the text on it.
struct SlotIconWithMeta {
  const slots::SlotIcon* SlotIcon = nullptr;
  std::string SlotMeta;  // the text, for example a prize
  SlotSymbolSizeType SizeType = SlotSymbolSizeType::Single;
  SlotSymbolSizeFlexType SlotSize = SlotSymbolSizeFlexType::Single;
};

// The base of line wins in all games. `CombinationDegree` is how many symbols have won.
struct WinningLine {
  int WinningSymbol = 0;
  int CombinationDegree = 0;
  Decimal Win = 0;
};

// A win line as it is drawn.
struct WinLine {
  engine::Color Color = field("color");
  std::vector<Vec2> Points = field("points");
};

}  // namespace slots
