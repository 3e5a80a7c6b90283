#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "slots/kit/round/LineOutput.h"

// Jossamir, an attic full of cats in four colours. On a sixth reel, round windows with four coloured panes roll by. If
// the reel stops with a window in sight, even a part of it, the window slides into place and turns. The symbols in the
// colour of its uppermost pane become wild or give free spins. Three fireflies begin respins: they fill a lantern, and
// the window makes the fireflies of its colour worth more.
namespace games::jossamir {
using namespace slots;

inline constexpr int width = 5, cells = 15, sentWidth = 6;  // the casino sends six cells for each row
// Symbols. `coloured` and the next three are fireflies in each of the colours.
inline constexpr int wild = 0, firefly = 9, dust = 11, window = 12, coloured = 13;
inline constexpr int none = -1, maxRespinsCount = 3;
inline constexpr std::array panes{1, 3, 0, 2};  // the colours of the panes, clockwise: red, purple, blue, green
inline constexpr std::array colourNames{"Blue", "Red", "Green", "Purple"};
inline constexpr std::array lights{"#4CB8FF", "#FF5C7A", "#4FE6A4", "#B46BFF"};
using Texts = std::vector<std::string>;

// What a window brings when it turns.
struct JossamirWheelData {
  std::string WheelName = field("wheel_type");  // "FG", "Credits" or "Multiplier"; anything else means "Wild"
  std::string WheelWin = field("value");
  int ColorGroup = none;
  std::vector<int> ActiveSymbols;
  JossamirWheelData();
};

struct JossamirRespinData {
  std::string Type = field("type");  // "Initial" and "Final" aren't spun, anything else is a respin
  int RespinsLeft = field("respins_left");
  std::vector<int> NewPrizesPos, Colours;
  Texts Windowmisc, WindowmiscAfter, FilledWindowmisc;
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  bool Filled = field("filled");
  Decimal FilledMult = field("filled_mult", 1.0);
  JossamirRespinData();
  bool IsRespin() const { return Type != "Initial" && Type != "Final"; }
};

struct PlayJossamirOutputParam : LineOutput {
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  std::vector<JossamirRespinData> Respins = field("respin_data");

  PlayJossamirOutputParam();
  bool MakesWild() const { return Wheel && Wheel->WheelName == "Wild"; }
  bool GivesSpins() const { return Wheel && !MakesWild() && FsLeft > 0; }
  bool BeginsSpins() const { return AwardsFreeSpins() && FsLeft > 0; }
};
using Result = PlayJossamirOutputParam;

// The colour of a symbol, or `none`.
int ColourOf(int symbol);

// Lets a text, such as "+2", rise from a cell.
void Rise(const Template& label, Object* trailParent, const std::string& text, Vec2 from);

}  // namespace games::jossamir
