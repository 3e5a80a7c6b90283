#include "slots/kit/round/LineTable.h"

#include "engine/data/Assets.h"

namespace slots {
namespace {

const Component::Known<LineTable> known;

// T, M and B are top, middle and bottom of three rows; taller reels count theirs from 0.
int RowOfLetter(char letter) { return letter == 'T' ? 0 : letter == 'M' ? 1 : letter == 'B' ? 2 : letter - '0'; }

}  // namespace

LineTable::LineTable() {
  if (!game) return;
  const Json& grid = game->grid;
  if (grid.Has("cell")) cell = ReadValue<Vec2>(grid["cell"]);
  cell = cell + Vec2{static_cast<float>(grid["gap"].Double(gap)), static_cast<float>(grid["padding"].Double(padding))};
  end += cell.x * static_cast<float>(config->reelsAmount) / 2;
  first = static_cast<int>(game->lines["first"].Int(1));
  Json rows = game->lines["rows"], colors;
  if (auto tables = ReadDataFile("slots/lines.json"); tables && rows.IsNull()) {
    std::string name = game->lines["table"].Text("std50");
    rows = (*tables)[name];
    colors = (*tables)["colors"][name];
  }
  for (const Json& line : rows.Items()) Add(line.Text(), false);
  for (const Json& line : rows.Items())
    if (game->lines["bothWays"].Bool()) Add(line.Text(), true);
  for (size_t i = 0; i < lines.size(); ++i)
    lines[i].Color = colors.IsNull() ? Color::FromHsv(static_cast<float>(i) / static_cast<float>(lines.size()), 1, 0.8f)
                                     : Color::Parse(colors.Items()[i % colors.Items().size()].Text());
}

Vec2 LineTable::Middle(int reel, int row) const {
  int rows = config->RowsOn(reel);
  float height = config->GetCellSize(rows, cell.y);
  return {(static_cast<float>(reel) - static_cast<float>(config->reelsAmount - 1) / 2) * cell.x,
          (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * height};
}

// The ends lie beside the outer reels, as high as the line is there.
void LineTable::Add(const std::string& rows, bool fromRight) {
  WinLine line;
  WinLineById cells{static_cast<int>(lines.size()), {}};
  for (int reel = 0; reel < std::min(config->reelsAmount, static_cast<int>(rows.size())); ++reel) {
    int row = RowOfLetter(rows[reel]);
    cells.Symbols.push_back(row * config->reelsAmount + reel);
    line.Points.push_back(Middle(reel, row));
  }
  if (!line.Points.empty()) {
    line.Points.insert(line.Points.begin(), {-end, line.Points.front().y});
    line.Points.push_back({end, line.Points.back().y});
  }
  if (fromRight) std::ranges::reverse(cells.Symbols);
  lines.push_back(std::move(line));
  converter.lines.push_back(std::move(cells));
}

std::vector<int> LineTable::CellsOf(int number, int count) const {
  const std::vector<int>* all = converter.GetLine(IndexOf(number));
  std::vector<int> cells = all ? *all : std::vector<int>();
  cells.resize(std::min(cells.size(), static_cast<size_t>(std::max(0, count))));
  return cells;
}

Color LineTable::ColorOf(int number) const {
  int index = IndexOf(number);
  return index >= 0 && index < static_cast<int>(lines.size()) ? lines[index].Color : Color{};
}

}  // namespace slots
