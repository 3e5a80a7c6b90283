#include <fmt/format.h>

#include "engine/data/Assets.h"
#include "engine/data/Field.h"
#include "engine/scene/Template.h"
#include "slots/config/SlotGameConfig.h"

// The reels of a slot with everything that belongs to them, from a few numbers:
//
//   {"name": "Reels", "grow": {"by": "ReelGrid", "config": "games/brellow/game", "cell": [160, 162], "gap": 6}}
//
// Below the object that grows stand the reels "Reel_0" and on, "Shadow" (switched off), "Twins" with "Column_0" and on,
// and "Frames", with "Plates" for them behind the twins. Its own middle is the middle of the window.
//   form       "flex", "classic", or "cascade" for symbols that fall; left out: what the config says
//   config     a SlotGameConfig by its name: the numbers of reels and rows, the symbols
//   cell, gap  size of a cell; between reels.  "padding": between cells.  "icon": size of the pictures
//   columns    so many reels side by side, the next ones below them: for boards whose cells turn one by one
//   single     true: such a board over the game's own window, one reel for each of its cells.  "boardRows": if it has
//              more rows than that: they lie above it
//   board      {...}: what differs on such a board from the game's reels
//   portrait   so many times as tall on an upright screen: 1.27 fills most phones; [0.9, 1.7] so many times as
//              wide and as tall; or {"cell": [160, 162]}, of other sizes
//   giant      [1, 2, 3]: these reels can turn as one, with one symbol as large as all of them (kit/round/JoinedReels);
//              {"reels": [2], "rows": [1, 2], "margin": 9, "column": "a picture behind it"}: some cells of them
//   larger     {"symbols": [0, 10], "times": 1.15}: these reach over the edges of their cells
//   maxRows    so many twins and frames a reel, for games whose reels grow
//   symbol     {"is": "JarvossinSymbol", ...}: the class of the cells and its fields.  "reel", "spinner": the same
//   cellParts, cellChildren   what else belongs to each cell: components and objects
//   cells      a file that says these three for several grids; what the grid itself says lies over it
//   behindTwins               objects between the shadow and the twins: win lines
//   behindWins                an object "Moving" behind each symbol that wins, as long as it does
//   outline                   template of what runs around groups of cells (SymbolsGroupEffect): "Outlines" shows it
//   column, light, shadow     a picture behind each reel; one that shines while a reel is waited for; a colour
// A game says what differs in the "grid" of its game.json. There its lists are added to these, its objects laid over
// them.

namespace slots {
namespace {

constexpr double usualTimes = 1.27;  // as tall as lying, while the screen stands upright

// Fields lie over fields, lists follow lists.
Json Over(Json below, const Json& given) {
  if (below.IsNull()) return given;
  for (const auto& [key, value] : given.Entries()) below.Set(key, value);
  for (const Json& item : given.Items()) below.Add(item);
  return below;
}

struct Grid {
  std::string by = field("by");
  std::string form = field("form");
  std::string config = field("config");
  Vec2 cell = field("cell", Vec2{160, 162});
  float gap = field("gap", 6.0f), padding = field("padding", 0.0f);
  int maxRows = field("maxRows", 0), columns = field("columns", 0), boardRows = field("boardRows", 0);
  Vec2 icon = field("icon", Vec2{150, 150});
  std::string cells = field("cells");
  Json shared = cells.empty() ? Json() : ReadDataFile(cells + ".json").value_or(Json());
  Json symbol = Over(shared["symbol"], raw("symbol")), reel = raw("reel"), spinner = raw("spinner");
  Json cellParts = Over(shared["cellParts"], raw("cellParts")),
       cellChildren = Over(shared["cellChildren"], raw("cellChildren"));
  Json behindTwins = raw("behindTwins"), outline = raw("outline"), larger = raw("larger"),
       behindWins = raw("behindWins");
  bool single = field("single", false);
  Json large = raw("giant");
  std::vector<int> giant = ReadValue<std::vector<int>>(large.IsArray() ? large : large["reels"]),
                   giantRows = ReadValue<std::vector<int>>(large["rows"]);
  std::string column = field("column", "plates/reel_column"), light = field("light", "effects/reel_light");
  std::string shadow = field("shadow", "#0D0520A0");

  std::shared_ptr<SlotGameConfig> numbers = LoadAsset<SlotGameConfig>(config);
  std::string kind = single ? "classic" : form.empty() ? numbers->form : form;
  bool isFlex = kind == "flex", falls = kind == "cascade";
  int rowsOfBoard = std::max(boardRows, numbers->symbolsPerReel),
      reels = numbers->reelsAmount * (single ? rowsOfBoard : 1);
  int width = single ? numbers->reelsAmount : columns > 0 ? columns : reels, height = (reels + width - 1) / width;

  int Rows(int index) const { return single ? 1 : numbers->RowsOn(index); }
  int MostRows(int index) const { return single ? 1 : std::max(maxRows, Rows(index)); }
  // The height of a cell of this reel.
  float Height(int index) const {
    return first ? cell.y : numbers->GetCellSize(single ? rowsOfBoard : Rows(index), cell.y);
  }
  float Window(int index) const { return (Height(index) + padding) * static_cast<float>(Rows(index)) - padding; }
  Vec2 Place(int index) const {  // of a reel's middle
    auto from = [](int at, int count) { return static_cast<float>(at) - static_cast<float>(count - 1) / 2; };
    return middle +
           Vec2{from(index % width, width) * (cell.x + gap), -from(index / width, height) * (Window(index) + padding)};
  }
  int first = 0;  // the number of the first reel
  float scale = 1;
  Vec2 middle;
  // The giant is a grid of one cell, in the middle of the reels it stands for, with the cells of the others made
  // larger.
  Grid Giant() const {
    Grid one = *this;
    one.first = reels;
    one.giant.clear();
    int left = giant.front(), right = giant.back(), top = giantRows.empty() ? 0 : giantRows.front(),
        bottom = giantRows.empty() ? (single ? height : Rows(left)) - 1 : giantRows.back();
    auto at = [&](int reel, int row) { return single ? Place(reel + row * width) : Middle(reel, row); };
    Vec2 from = at(left, top), to = at(right, bottom),
         margin = Vec2{1, 1} * static_cast<float>(large["margin"].Double()) * 2;
    Vec2 size = Vec2{to.x - from.x + cell.x, from.y - to.y + Height(left)} + margin;
    one.middle = (from + to) * 0.5f;
    one.scale = size.y / cell.y;
    one.cell = size / one.scale;
    one.icon = icon * std::min(1.0f, one.cell.x / icon.x);
    if (large.Has("column")) one.column = large["column"].Text();
    one.kind = "classic";
    one.isFlex = one.falls = false;
    one.single = true;
    one.rowsOfBoard = one.reels = one.width = one.height = 1;
    return one;
  }
  Vec2 Middle(int index, int row) const {
    return Place(index) +
           Vec2{0, Window(index) / 2 - (Height(index) + padding) * static_cast<float>(row) - Height(index) / 2};
  }
};

using List = Json::Array;
using Fields = Json::Members;

template <class... T> List Of(T&&... values) {  // in braces they would be copied, level by level
  List list;
  list.reserve(sizeof...(values));
  (list.emplace_back(std::forward<T>(values)), ...);
  return list;
}

Json Pair(Vec2 value) { return List{value.x, value.y}; }
Json At(Vec2 position, Vec2 size) { return Fields{{"position", Pair(position)}, {"size", Pair(size)}}; }
Json Filling(float margin = 0) { return Fields{{"stretch", margin}}; }
Json Hanging(Vec2 size) {  // from the middle of the parent's upper edge
  return Fields{{"anchors", Pair({0.5f, 1})}, {"pivot", Pair({0.5f, 1})}, {"size", Pair(size)}};
}

// A component; what the game says about it lies over what the grid knows.
Json Part(const char* is, Fields fields, const Json& given = {}) {
  fields.insert(fields.begin(), {"is", is});
  Json part = std::move(fields);
  for (const auto& [key, value] : given.Entries()) part.Set(key, value);
  return part;
}

Json Node(std::string name, Json rect, List parts, List children = {}) {
  Fields node;
  node.reserve(4);
  node.emplace_back("name", std::move(name));
  node.emplace_back("rect", std::move(rect));
  node.emplace_back("components", std::move(parts));
  node.emplace_back("children", std::move(children));
  return node;
}

Json Picture(const std::string& picture) { return Part("Image", {{"picture", picture}, {"raycast", false}}); }
Json Group(bool visible) { return Part("CanvasGroup", {{"alpha", visible ? 1 : 0}, {"blocksRaycasts", false}}); }

Json Cell(const Grid& grid, std::string name, float height, Json rect, bool visible) {
  Vec2 icon = grid.icon * std::min(1.0f, height / grid.cell.y);
  List parts =
      Of(Group(visible), Part("SymbolImlFlex", {{"gameConfig", grid.config}, {"icon", "./Icon:Image"}}, grid.symbol));
  List children = Of(Node("Icon", At({}, icon), Of(Part("Image", {{"preserveAspect", true}, {"raycast", false}}))));
  parts.insert(parts.end(), grid.cellParts.Items().begin(), grid.cellParts.Items().end());
  children.insert(children.end(), grid.cellChildren.Items().begin(), grid.cellChildren.Items().end());
  return Node(std::move(name), std::move(rect), std::move(parts), std::move(children));
}

Json MakeReel(const Grid& grid, int index) {
  int rows = grid.Rows(index), number = grid.first + index;
  Vec2 cell{grid.cell.x, grid.Height(index)}, window{grid.cell.x, grid.Window(index)};
  List plates, frames, twins;
  for (int row = 0; row < grid.MostRows(index); ++row) {
    plates.push_back(fmt::format("../Plates/{}_{}:MaskAndFrame", number, row));
    frames.push_back(fmt::format("../Frames/{}_{}:MaskAndFrame", number, row));
    twins.push_back(fmt::format("../Twins/Column_{}/{}", number, row));
  }
  Fields fields{{"reelIndex", number},           {"config", grid.config},
                {"rows", grid.single ? 1 : 0},   {"contentTransform", "./Window/Content"},
                {"padding", grid.padding},       {"masks", std::move(plates)},
                {"twinMasks", std::move(frames)}};
  fields.emplace_back("elementTemplate", Cell(grid, "Cell", cell.y, Hanging(cell), true));
  List behind{Part("RectMask", {})};
  if (!grid.falls) fields.push_back({"countOfContentElement", rows + 1});
  if (grid.isFlex)
    fields.insert(fields.end(), {{"scrollRect", "./Window/Content"}, {"reelsGrid", "../Twins:FlexFakeReelsGrid"}});
  else fields.push_back({"twinSymbols", std::move(twins)});
  if (!grid.isFlex && !grid.falls) {
    fields.push_back({"scrollRect", "./Window:ScrollView"});
    behind.push_back(Part("ScrollView", {{"content", "./Content"},
                                         {"horizontal", false},
                                         {"movement", "unrestricted"},
                                         {"inertia", false},
                                         {"drag", false}}));
  }
  List parts = Of(Part(grid.isFlex  ? "ReelFlex"
                       : grid.falls ? "CascadeReel"
                                    : "Reel",
                       std::move(fields), grid.reel)),
       children;
  if (!grid.column.empty()) children.push_back(Node("Column", Filling(), Of(Picture(grid.column))));
  Json seen = Filling();  // what is larger than its cell may reach into the gap to the next reel
  if (!grid.larger.IsNull()) seen = Fields{{"stretch", List{-grid.gap, -grid.gap, 0, 0}}};
  children.push_back(Node("Window", std::move(seen), std::move(behind), Of(Node("Content", Hanging(window), {}))));
  if (!grid.light.empty()) {
    children.push_back(Node("Light", Filling(-20), Of(Group(false), Picture(grid.light))));
    parts.push_back(Part("ReelAnticipation", {{"canvasGroup", "./Light:CanvasGroup"}}));
  }
  Json rect = At(grid.Place(index), window);
  if (grid.first) {
    rect.Set("scale", grid.scale);
    parts.push_back(Group(false));
  } else if (!grid.giant.empty()) parts.push_back(Group(true));
  return Node(fmt::format("Reel_{}", number), std::move(rect), std::move(parts), std::move(children));
}

Json MakeTwin(const Grid& grid, int index, int row) {
  Vec2 size{grid.cell.x, grid.Height(index)};
  Json rect = At(grid.Middle(index, row) + Vec2{0, size.y * grid.scale / 2}, size);
  rect.Set("pivot", Pair({0.5f, 1}));  // as on the reel, so that both stand at the same place
  rect.Set("scale", grid.scale);
  return Cell(grid, std::to_string(row), size.y, std::move(rect), false);
}

Json MakeTwins(const Grid& grid) {
  List columns, references;
  for (int i = 0; i < grid.reels; ++i) {
    List cells, symbols;
    for (int row = 0; row < grid.MostRows(i); ++row) {
      cells.push_back(MakeTwin(grid, i, row));
      symbols.push_back("./" + std::to_string(row));
    }
    List parts;
    if (grid.isFlex) parts.push_back(Part("FlexFakeReel", {{"symbols", std::move(symbols)}}));
    columns.push_back(Node(fmt::format("Column_{}", i), Filling(), std::move(parts), std::move(cells)));
    references.push_back(fmt::format("./Column_{}", i));
  }
  if (!grid.giant.empty())
    columns.push_back(Node(fmt::format("Column_{}", grid.reels), Filling(), {}, Of(MakeTwin(grid.Giant(), 0, 0))));
  List parts;
  if (grid.isFlex)
    parts.push_back(Part("FlexFakeReelsGrid", {{"flexFakeReels", std::move(references)}, {"flexReelsRoot", "."}}));
  return Node("Twins", Filling(), std::move(parts), std::move(columns));
}

Json MakeFrame(const Grid& grid, int index, int row, Fields fields, List children) {
  fields.push_back({"canvasGroup", ".:CanvasGroup"});
  return Node(fmt::format("{}_{}", grid.first + index, row),
              At(grid.Middle(index, row), Vec2{grid.cell.x, grid.Height(index)} * grid.scale),
              Of(Group(false), Part("MaskAndFrame", std::move(fields))), std::move(children));
}

// What shines behind a winning symbol.
Json MakePlate(const Grid& grid, int index, int row) {
  List children = Of(Node("Plate", Filling(3), Of(Picture("plates/win_plate_white"))));
  if (!grid.behindWins.IsNull()) children.push_back(grid.behindWins);
  return MakeFrame(grid, index, row, {{"frame", "./Plate:Image"}}, std::move(children));
}

// The frame around it, with a light rim. The amount stands at the feet of its symbol: between two symbols it might
// belong to either. Its label is as long as the amount, and lower on a small cell, whose symbol can still be read.
Json MakeOutline(const Grid& grid, int index, int row) {
  const float high = std::min(40.0f, std::round(grid.cell.y * 0.27f)), wide = std::min(104.0f, grid.cell.x * 0.75f);
  Json rect = At({0, high * 0.4f}, {wide, high});
  rect.Set("anchors", Pair({0.5f, 0}));
  Json text = Node("Text", Filling(), Of(Part("Text", {{"style", "money"}, {"size", high * 0.8f}, {"wrap", false}})));
  List growing =
      Of(Group(false), Picture("plates/win_label"), Part("ContentSizeFitter", {{"horizontal", "preferred"}}),
         Part("LayoutElement", {{"minWidth", wide}}), Part("StaysOnScreen", {}),
         Part("HorizontalLayoutGroup",
              {{"padding", List{14, 14, 0, 0}}, {"control", List{true, true}}, {"expand", List{true, true}}}));
  Json score = Node("Score", std::move(rect), std::move(growing), Of(std::move(text)));
  return MakeFrame(
      grid, index, row,
      {{"frame", "./Outline:Image"},
       {"rim", "./Rim:Image"},
       {"scoreText", "./Score/Text:Text"},
       {"scoreImage", "./Score:Image"},
       {"scoreContainer", "./Score:CanvasGroup"}},
      Of(Node("Rim", Filling(),
              Of(Part("Image", {{"picture", "plates/win_frame_white"}, {"alpha", 0.5}, {"raycast", false}}))),
         Node("Outline", Filling(3), Of(Picture("plates/win_frame_white"))), std::move(score)));
}

List Columns(const Grid& grid) {
  List columns;
  for (int i = 0; i < grid.width; ++i) {
    List group;
    for (int reel = i; reel < grid.reels; reel += grid.width) group.push_back(fmt::format("./Reel_{}", reel));
    columns.push_back(Fields{{"group", std::move(group)}});
  }
  return columns;
}

// The corners of all cells, and what draws outlines along them. On a board of single cells each of them is a reel.
Json MakeOutlines(const Grid& grid) {
  List corners, points;
  bool isBoard = grid.height > 1;
  int width = grid.width, rows = isBoard ? grid.height : grid.numbers->symbolsPerReel;
  for (int row = 0; row <= rows; ++row)
    for (int reel = 0; reel <= width; ++reel) {
      int left = std::min(reel, width - 1), above = std::min(row, rows - 1);
      Vec2 cell = isBoard ? grid.Middle(left + above * width, 0) : grid.Middle(left, above);
      Vec2 half{(grid.cell.x + grid.gap) / 2, (grid.Height(0) + grid.padding) / 2};
      points.push_back(fmt::format("./{}", corners.size()));
      corners.push_back(Node(std::to_string(corners.size()),
                             At(cell + Vec2{reel < width ? -half.x : half.x, row < rows ? half.y : -half.y}, {}), {}));
    }
  Json shown = Part(
      "SymbolsGroupEffectController",
      {{"pathPoints", std::move(points)}, {"effect", grid.outline}, {"reelsAmount", width}, {"symbolsPerReel", rows}});
  return Node("Outlines", Filling(), Of(std::move(shown)), std::move(corners));
}

// The rectangles of all parts of the reels, by the paths of these parts.
Json Places(const Grid& grid) {
  Fields places;
  auto add = [&](const std::string& above, const Json& part) {
    places.emplace_back(above + part["name"].Text(), part["rect"]);
  };
  for (int i = 0; i < grid.reels; ++i) {
    add("", MakeReel(grid, i));
    for (int row = 0; row < grid.MostRows(i); ++row) {
      add("Plates/", MakePlate(grid, i, row));
      add("Frames/", MakeOutline(grid, i, row));
      add(fmt::format("Twins/Column_{}/", i), MakeTwin(grid, i, row));
    }
  }
  return places;
}

void LayOver(Json& settings, const Json& own) {
  for (const auto& [key, value] : own.Entries()) {
    Json& at = settings.At(key);
    if (value.IsObject() && at.IsObject())
      for (const auto& [field, said] : value.Entries()) at.Set(field, said);
    else if (value.IsArray() && at.IsArray() && !at[size_t(0)].IsNumber())
      for (const Json& item : value.Items()) at.Add(item);
    else at = value;
  }
}

// What turns the reels. Of several that can turn as one it knows the giant that takes their place.
Json MakeSpinner(const Grid& grid) {
  List reels;
  for (int i = 0; i < grid.reels; ++i) reels.push_back(fmt::format("./Reel_{}", i));
  Fields fields{{"config", grid.config}, {"reels", std::move(reels)}};
  if (grid.isFlex) fields.push_back({"reelsGrid", "./Twins:FlexFakeReelsGrid"});
  else if (grid.columns > 0 || grid.single)
    fields.insert(fields.end(), {{"singleSymbolReels", true}, {"reelsVerticalGroups", Columns(grid)}});
  if (!grid.giant.empty()) {
    fields.push_back({"giant", fmt::format("./Reel_{}", grid.reels)});
    fields.push_back({"giantScale", grid.Giant().scale});
    if (!grid.single)
      fields.push_back(
          {"giantRow", grid.giantRows.empty() ? grid.numbers->symbolsPerReel / 2 : grid.giantRows.front()});
    if (!grid.single && !grid.giantRows.empty()) fields.push_back({"giantRows", grid.large["rows"]});
  }
  return Part(grid.isFlex  ? "FlexReelsSpinner"
              : grid.falls ? "CascadeReelsSpinner"
                           : "ClassicReelsSpinner",
              std::move(fields), grid.spinner);
}

Json MakeReelGrid(const Json& given) {
  Json settings = given;
  if (auto game = LoadAsset<SlotGameConfig>(given["config"].Text())) {
    LayOver(settings, game->grid);
    if (settings["single"].Bool()) LayOver(settings, game->grid["board"]);
  }
  Grid grid = ReadRecord<Grid>(settings);
  List children, plates, frames;
  float height = 0;
  for (int i = 0; i < grid.reels; ++i) {
    children.push_back(MakeReel(grid, i));
    for (int row = 0; row < grid.MostRows(i); ++row) {
      plates.push_back(MakePlate(grid, i, row));
      frames.push_back(MakeOutline(grid, i, row));
    }
    height = std::max(height, grid.Window(i));
  }
  if (!grid.giant.empty()) {
    Grid giant = grid.Giant();
    children.push_back(MakeReel(giant, 0));
    plates.push_back(MakePlate(giant, 0, 0));
    frames.push_back(MakeOutline(giant, 0, 0));
  }
  Vec2 window{(grid.cell.x + grid.gap) * static_cast<float>(grid.width) - grid.gap,
              (height + grid.padding) * static_cast<float>(grid.height) - grid.padding};
  children.push_back(Node("Shadow", At({}, window),
                          {Part("Image", {{"color", grid.shadow}, {"enabled", false}, {"raycast", false}})}));
  children.push_back(Node("Plates", Filling(), {}, std::move(plates)));
  for (const Json& child : grid.behindTwins.Items()) children.push_back(child);
  children.push_back(MakeTwins(grid));
  children.push_back(Node("Frames", Filling(), {}, std::move(frames)));
  if (!grid.outline.IsNull()) children.push_back(MakeOutlines(grid));
  Json grown;
  grown.Add(MakeSpinner(grid));
  if (Json portrait = settings["portrait"]; portrait.IsObject()) {
    LayOver(settings, portrait);
    grown.Add(Part("PortraitLayout", {{"rects", Places(ReadRecord<Grid>(settings))}}));
  } else {
    Vec2 times =
        portrait.IsArray() ? ReadValue<Vec2>(portrait) : Vec2{1, static_cast<float>(portrait.Double(usualTimes))};
    grown.Add(Part("PortraitReels", {{"wide", times.x}, {"times", times.y}}));
  }
  grown = Fields{{"components", std::move(grown)}};
  grown.Set("children", std::move(children));
  return grown;
}

const Template::Grows grows("ReelGrid", MakeReelGrid);

}  // namespace
}  // namespace slots
