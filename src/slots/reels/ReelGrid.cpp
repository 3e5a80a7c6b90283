#include "engine/data/Field.h"
#include "engine/scene/Template.h"
#include "slots/config/SlotGameConfig.h"

// The reels of a slot with everything that belongs to them, from a few numbers:
//
//   {"name": "Reels", "grow": {"by": "ReelGrid", "config": "games/brellow/slot", "cell": [160, 162], "gap": 6}}
//
// Below the object that grows stand the reels "Reel_0" and on, "Shadow" (switched off), "Twins" with "Column_0" and on,
// and "Frames". Its own middle is the middle of the window.
//   form       "flex" or "classic"
//   config     a SlotGameConfig by its name: the numbers of reels and rows, the symbols
//   cell, gap  size of a cell; between reels.  "padding": between cells.  "icon": size of the pictures
//   symbol     {"is": "BrellowSymbol", ...}: the class of the cells and its fields.  "reel", "spinner": the same for these
//   cellParts, cellChildren   what else belongs to each cell: components and objects
//   column, light, shadow     a picture behind each reel; one that shines while a reel is waited for; a colour

namespace slots {
namespace {

struct Grid {
  std::string by = field("by");
  std::string form = field("form", "flex");
  std::string config = field("config");
  Vec2 cell = field("cell", Vec2{160, 162});
  float gap = field("gap", 6.0f), padding = field("padding", 0.0f);
  Vec2 icon = field("icon", Vec2{150, 150});
  Json symbol = raw("symbol"), reel = raw("reel"), spinner = raw("spinner");
  Json cellParts = raw("cellParts"), cellChildren = raw("cellChildren");
  std::string column = field("column", "plates/reel_column"), light = field("light", "effects/reel_light");
  std::string shadow = field("shadow", "#0D0520A0");

  std::shared_ptr<SlotGameConfig> numbers = LoadAsset<SlotGameConfig>(config);
  bool isFlex = form != "classic";
  int reels = numbers->reelsAmount;

  int Rows(int index) const {
    size_t at = static_cast<size_t>(index);
    return at < numbers->reelsSizes.size() ? numbers->reelsSizes[at] : numbers->symbolsPerReel;
  }
  float Height(int index) const {  // of a cell
    size_t rows = static_cast<size_t>(Rows(index));
    return rows < numbers->cellSizes.size() ? numbers->cellSizes[rows] : cell.y;
  }
  float Window(int index) const { return (Height(index) + padding) * static_cast<float>(Rows(index)) - padding; }
  float X(int index) const { return (static_cast<float>(index) - static_cast<float>(reels - 1) / 2) * (cell.x + gap); }
  Vec2 Middle(int index, int row) const {
    return {X(index), Window(index) / 2 - (Height(index) + padding) * static_cast<float>(row) - Height(index) / 2};
  }
};

Json Pair(Vec2 value) { return Json::List({value.x, value.y}); }
Json Middle(Vec2 position, Vec2 size) { return Json::Object({{"position", Pair(position)}, {"size", Pair(size)}}); }

// What the game says about a component, over what the grid knows.
Json Part(std::string is, const Json& given, Json fields) {
  Json part = Json::Object({{"is", given.Has("is") ? given["is"].Text() : std::move(is)}});
  for (const auto& [key, value] : fields.Entries()) part.Set(key, value);
  for (const auto& [key, value] : given.Entries()) part.Set(key, value);
  return part;
}

Json Picture(const std::string& name, Json rect, Json more = {}) {
  return Json::Object({{"name", "Picture"}, {"rect", std::move(rect)},
                       {"components", Json::List({Part("Image", more, Json::Object({{"picture", name}, {"raycast", false}}))})}});
}

Json Cell(const Grid& grid, std::string name, float height, Json rect, bool hidden) {
  Json parts = Json::List({Json::Object({{"is", "CanvasGroup"}, {"alpha", hidden ? 0 : 1}}),
                           Part("SymbolImlFlex", grid.symbol,
                                Json::Object({{"gameConfig", grid.config}, {"icon", "./Icon:Image"}}))});
  for (const Json& part : grid.cellParts.Items()) parts.Add(part);
  Json icon = Json::Object({{"name", "Icon"}, {"rect", Middle({}, grid.icon * std::min(1.0f, height / grid.cell.y))},
                            {"components", Json::List({Json::Object({{"is", "Image"}, {"preserveAspect", true}, {"raycast", false}})})}});
  Json children = Json::List({std::move(icon)});
  for (const Json& child : grid.cellChildren.Items()) children.Add(child);
  return Json::Object({{"name", std::move(name)}, {"rect", std::move(rect)}, {"components", std::move(parts)}, {"children", std::move(children)}});
}

// The light stands over the whole reel and is on while the reel is waited for.
Json Light(const Grid& grid) {
  Json light = Picture(grid.light, Json::Object({{"stretch", -20}}));
  light.Set("name", "Light");
  light.At("components").Add(Json::Object({{"is", "CanvasGroup"}, {"alpha", 0}}));
  return light;
}

Json MakeReel(const Grid& grid, int index) {
  int rows = grid.Rows(index);
  float height = grid.Height(index);
  Vec2 window{grid.cell.x, grid.Window(index)};
  std::string name = std::to_string(index);
  Json cell = Cell(grid, "Cell", height, Json::Object({{"anchors", Pair({0.5f, 1})}, {"pivot", Pair({0.5f, 1})}, {"size", Pair({grid.cell.x, height})}}), false);
  Json fields = Json::Object({{"reelIndex", index}, {"config", grid.config}, {"elementTemplate", std::move(cell)},
                              {"countOfContentElement", rows + 1}, {"contentTransform", "./Window/Content"},
                              {"scrollRect", grid.isFlex ? "./Window/Content" : "./Window:ScrollView"}, {"padding", grid.padding}});
  Json masks = Json::List(), twins = Json::List();
  for (int row = 0; row < rows; ++row) {
    masks.Add("../Frames/" + name + "_" + std::to_string(row) + ":MaskAndFrame");
    twins.Add("../Twins/Column_" + name + "/" + std::to_string(row));
  }
  fields.Set("masks", std::move(masks));
  if (grid.isFlex) fields.Set("reelsGrid", "../Twins:FlexFakeReelsGrid");
  else fields.Set("twinSymbols", std::move(twins));

  Json parts = Json::List({Part(grid.isFlex ? "ReelFlex" : "Reel", grid.reel, std::move(fields))});
  Json behind = Json::List({Json::Object({{"is", "RectMask"}})});
  if (!grid.isFlex) behind.Add(Json::Object({{"is", "ScrollView"}, {"content", "./Content"}, {"horizontal", false}, {"movement", "unrestricted"}, {"inertia", false}, {"drag", false}}));
  Json content = Json::Object({{"name", "Content"}, {"rect", Json::Object({{"anchors", Pair({0.5f, 1})}, {"pivot", Pair({0.5f, 1})}, {"size", Pair(window)}})}});
  Json children = Json::List();
  if (!grid.column.empty()) children.Add(Picture(grid.column, Json::Object({{"stretch", 0}})));
  children.Add(Json::Object({{"name", "Window"}, {"rect", Json::Object({{"stretch", 0}})}, {"components", std::move(behind)}, {"children", Json::List({std::move(content)})}}));
  if (!grid.light.empty()) {
    children.Add(Light(grid));
    parts.Add(Json::Object({{"is", "SlotSpriteAnticipationAnimation"}, {"canvasGroup", "./Light:CanvasGroup"}}));
  }
  return Json::Object({{"name", "Reel_" + name}, {"rect", Middle({grid.X(index), 0}, window)}, {"components", std::move(parts)}, {"children", std::move(children)}});
}

Json MakeTwins(const Grid& grid) {
  Json columns = Json::List(), references = Json::List();
  for (int i = 0; i < grid.reels; ++i) {
    Json cells = Json::List(), symbols = Json::List();
    for (int row = 0; row < grid.Rows(i); ++row) {
      Vec2 place = grid.Middle(i, row) + Vec2{0, grid.Height(i) / 2};
      Json rect = Json::Object({{"pivot", Pair({0.5f, 1})}, {"position", Pair(place)}, {"size", Pair({grid.cell.x, grid.Height(i)})}});
      cells.Add(Cell(grid, std::to_string(row), grid.Height(i), std::move(rect), true));
      symbols.Add("./" + std::to_string(row));
    }
    Json column = Json::Object({{"name", "Column_" + std::to_string(i)}, {"rect", Json::Object({{"stretch", 0}})}, {"children", std::move(cells)}});
    if (grid.isFlex) column.Set("components", Json::List({Json::Object({{"is", "FlexFakeReel"}, {"symbols", std::move(symbols)}})}));
    columns.Add(std::move(column));
    references.Add("./Column_" + std::to_string(i));
  }
  Json twins = Json::Object({{"name", "Twins"}, {"rect", Json::Object({{"stretch", 0}})}, {"children", std::move(columns)}});
  if (grid.isFlex) twins.Set("components", Json::List({Json::Object({{"is", "FlexFakeReelsGrid"}, {"flexFakeReels", std::move(references)}, {"flexReelsRoot", "."}})}));
  return twins;
}

// The frame of a winning cell, with the amount at its lower edge.
Json MakeFrame(const Grid& grid, int index, int row) {
  Json group = Json::Object({{"is", "CanvasGroup"}, {"alpha", 0}, {"blocksRaycasts", false}});
  Json outline = Picture("plates/win_frame_white", Json::Object({{"stretch", 3}}));
  outline.Set("name", "Outline");
  Json text = Json::Object({{"name", "Text"}, {"rect", Json::Object({{"stretch", 0}})}, {"components", Json::List({Json::Object({{"is", "Text"}, {"style", "money"}, {"size", 20}})})}});
  Json score = Json::Object({{"name", "Score"}, {"rect", Json::Object({{"anchors", Pair({0.5f, 0})}, {"position", Pair({0, 20})}, {"size", Pair({86, 34})}})},
                             {"components", Json::List({group, Json::Object({{"is", "Image"}, {"picture", "plates/win_label"}, {"raycast", false}})})},
                             {"children", Json::List({std::move(text)})}});
  Json frame = Json::Object({{"is", "MaskAndFrame"}, {"canvasGroup", ".:CanvasGroup"}, {"frame", "./Outline:Image"}, {"scoreText", "./Score/Text:Text"}, {"scoreContainer", "./Score:CanvasGroup"}});
  return Json::Object({{"name", std::to_string(index) + "_" + std::to_string(row)}, {"rect", Middle(grid.Middle(index, row), {grid.cell.x, grid.Height(index)})},
                       {"components", Json::List({std::move(group), std::move(frame)})}, {"children", Json::List({std::move(outline), std::move(score)})}});
}

Json MakeReelGrid(const Json& settings) {
  Grid grid = ReadRecord<Grid>(settings);
  Json children = Json::List(), reels = Json::List(), frames = Json::List();
  float highest = 0;
  for (int i = 0; i < grid.reels; ++i) {
    children.Add(MakeReel(grid, i));
    reels.Add("./Reel_" + std::to_string(i));
    for (int row = 0; row < grid.Rows(i); ++row) frames.Add(MakeFrame(grid, i, row));
    highest = std::max(highest, grid.Window(i));
  }
  Vec2 window{(grid.cell.x + grid.gap) * static_cast<float>(grid.reels) - grid.gap, highest};
  Json shadow = Picture("", Middle({}, window), Json::Object({{"color", grid.shadow}, {"enabled", false}}));
  shadow.Set("name", "Shadow");
  children.Add(std::move(shadow));
  children.Add(MakeTwins(grid));
  children.Add(Json::Object({{"name", "Frames"}, {"rect", Json::Object({{"stretch", 0}})}, {"children", std::move(frames)}}));
  Json fields = Json::Object({{"config", grid.config}, {"reels", std::move(reels)}});
  if (grid.isFlex) fields.Set("reelsGrid", "./Twins:FlexFakeReelsGrid");
  return Json::Object({{"components", Json::List({Part(grid.isFlex ? "FlexReelsSpinner" : "ClassicReelsSpinner", grid.spinner, std::move(fields))})},
                       {"children", std::move(children)}});
}

const Template::Grows grows("ReelGrid", MakeReelGrid);

}  // namespace
}  // namespace slots
