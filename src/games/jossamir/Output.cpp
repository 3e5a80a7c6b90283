#include "games/jossamir/Jossamir.h"

#include "engine/base/Text.h"

namespace games::jossamir {
namespace {

int ReadColour(const std::string& sent) {
  std::string text = Trim(sent);
  return text.size() == 1 && text[0] >= '0' && text[0] <= '3' ? text[0] - '0' : none;
}

template <class T> std::vector<T> WithoutWindow(const std::vector<T>& sent) {
  std::vector<T> own;
  for (size_t i = 0; i < sent.size(); ++i)
    if (i % sentWidth != width) own.push_back(sent[i]);
  return own;
}

std::vector<int> CellsOf(const std::vector<int>& sent) {
  std::vector<int> own;
  for (int place : sent)
    if (place >= 0 && place % sentWidth != width && place - place / sentWidth < cells)
      own.push_back(place - place / sentWidth);
  return own;
}

// The window is three cells tall. If it stops half way, this says by how many cells above its place.
std::optional<int> PlaceIn(const std::vector<int>& column) {
  auto seen = static_cast<int>(std::ranges::count(column, window));
  if (seen == 0) return {};
  return (column.front() == window ? 1 : -1) * std::max(0, 3 - seen);
}

}  // namespace

int ColourOf(int symbol) {
  return symbol > wild && symbol < firefly ? panes[static_cast<size_t>(symbol - 1) % panes.size()] : none;
}

JossamirWheelData::JossamirWheelData() {
  std::string group = field("color_group");
  std::vector<int> active = field("active_symbols");
  if (WheelName != "FG" && WheelName != "Credits" && WheelName != "Multiplier") WheelName = "Wild";
  ColorGroup = ReadColour(group);
  ActiveSymbols = CellsOf(active);
}

JossamirRespinData::JossamirRespinData() {
  std::vector<int> fresh = field("new_prize_poses"), column = field("window_wheel");
  Texts misc = field("windowmisc"), after = field("windowmisc_aft"), colours = field("color_windowmisc"),
        filled = field("filled_windowmisc");
  NewPrizesPos = CellsOf(fresh);
  for (const std::string& one : WithoutWindow(colours)) Colours.push_back(ReadColour(one));
  WindowmiscAfter = WithoutWindow(after);
  FilledWindowmisc = WithoutWindow(filled);
  Windowmisc = misc.empty() ? WindowmiscAfter : WithoutWindow(misc);
  if (Wheel) WindowPlace = PlaceIn(column);
}

PlayJossamirOutputParam::PlayJossamirOutputParam() {
  std::vector<int> column;
  for (size_t i = width; i < Window.size(); i += sentWidth) column.push_back(Window[i]);
  WindowPlace = PlaceIn(column);
  Window = WithoutWindow(Window);
  WindowMisc = WithoutWindow(WindowMisc);
  BaseBet = 0;  // nothing is bought here: wins are judged by what the player bet
  if (!AwardsFreeSpins()) Special.reset();
  Last = Window;
  if (MakesWild())
    for (int cell : Wheel->ActiveSymbols)
      if (static_cast<size_t>(cell) < Last.size()) Last[cell] = wild;
}

}  // namespace games::jossamir
