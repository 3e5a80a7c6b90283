/*
 * Writes the win lines of a slot to the log in two forms: as JSON with a colour and points in the
 * line table's own space, or as one flat list of cell numbers. Both need a LineSlotView above them
 * and a LineTable below that view.
 */
#include "slots/spare/LineTableLog.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<LinesPointsGenerator> points;
const Component::Known<WinLineConverterToArray> cells;
}  // namespace

void LinesPointsGenerator::Generate() const {
  auto* view = NeedInParents<LineSlotView>();
  const auto* table = view->NeedBelow<LineTable>();
  Json lines = Json::List();
  for (int number = -table->IndexOf(0); !table->CellsOf(number, 1).empty(); ++number) {
    Json way = Json::List();
    const auto add = [&](Vec2 place) {
      way.Add(std::vector{static_cast<int>(std::lround(place.x)), static_cast<int>(std::lround(place.y))});
    };
    Vec2 half, place;
    for (int cell : table->CellsOf(number, view->Config()->reelsAmount)) {
      auto [reel, row] = view->Board().ReelAndRow(cell);
      const Object* twin = reel->GetTwinSymbol(row)->Host();
      place = table->Host()->ToLocal(twin->WorldCenter());
      half = {twin->Size().x / 2, 0};
      if (way.Size() == 0) add(place - half);
      add(place);
    }
    // The line runs from the left edge of its first symbol to the right edge of its last: five
    // cells make seven points.
    add(place + half);
    lines.Add(Json::Object({{"color", table->ColorOf(number).Text()}, {"points", std::move(way)}}));
  }
  MQLogger::Log(lines.Write());
}

void WinLineConverterToArray::Generate() const {
  if (lineCount < 1) return MQLogger::LogError("lineCount has to be above 0");
  auto* view = NeedInParents<LineSlotView>();
  const auto* table = view->NeedBelow<LineTable>();
  std::string text;
  for (int i = 0; i < lineCount; ++i)
    for (int cell : table->CellsOf(i - table->IndexOf(0), view->Config()->reelsAmount))
      text += std::to_string(cell) + ", ";
  MQLogger::Log(text);
}

}  // namespace slots
