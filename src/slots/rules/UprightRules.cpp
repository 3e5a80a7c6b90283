/*
 * Reshapes parts of the rules for a phone held upright. Both components check the display on each
 * frame, so turning the phone needs no event. One enlarges the cells of a grid, the other turns
 * rows with a picture and words into tall blocks. Both count just the active children, so hidden
 * ones take no room.
 */
#include "engine/device/Display.h"
#include "engine/ui/LargestCells.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Upright.h"

namespace slots {
namespace {

std::vector<Object*> ActiveChildren(const Object* parent) {
  auto all = parent->Children();
  std::vector<Object*> active(all.begin(), all.end());
  std::erase_if(active, [](const Object* one) { return !one->IsActive(); });
  return active;
}

// On a grid: while the phone stands, its cells keep their shape and grow until they fill the parent. "most": wider they
// don't get.
class UprightGrid : public Component {
 public:
  void OnCreate() override { lying = Get<GridLayoutGroup>()->GetCellSize(); }
  void OnFrame() override {
    auto* grid = Get<GridLayoutGroup>();
    // Zero cells stands for a lying phone as well as for an empty grid; both get the first cell
    // size back and 0 columns.
    size_t cells = Display::Shared().IsPortrait() ? ActiveChildren(Host()).size() : 0;
    // The last argument caps the scale: with "most" at 320, cells 200 wide grow at most 1.6 times.
    LargestCells best(cells, Host()->Parent()->Size(), lying, grid->GetSpacing(), most / lying.x);
    grid->SetColumns(cells ? static_cast<int>(best.columns) : 0);
    grid->SetCellSize(cells ? lying * best.scale : lying);
  }

 private:
  float most = field("most", 320.0f);
  Vec2 lying;
};

// On the column of a page of the rules: while the phone stands, few features fill the page, each with its picture above
// its words.
class RoomyFeatures : public Component {
 public:
  void OnFrame() override {
    bool stands = Display::Shared().IsPortrait();
    std::vector<Object*> features;
    float taken = 0;
    for (Object* row : ActiveChildren(Host())) {
      if (row->Child("Icon") && row->Child("Text") && row->Get<Upright>()) features.push_back(row);
      else taken += row->Size().y + gap;
    }
    if (features.empty()) return;
    float room = Host()->Parent()->Size().y - heading - taken;
    // In a parent 1200 high, three features and no other rows leave 1124 of room, so each gets
    // 1124 / 3 - 24, about 351. Four would get 257, which is below "lowest" and becomes 0: no tall
    // shape.
    float height = std::min(tallest, room / static_cast<float>(features.size()) - gap);
    if (!stands || height < lowest) height = 0;
    // Runs on each frame, so the rows are touched only when the height has changed.
    if (std::exchange(given, height) == height) return;
    for (Object* feature : features) Shape(feature, height);
  }

 private:
  static void Shape(Object* feature, float height) {
    auto* text = feature->Child("Text")->Get<Text>();
    TextSettings settings = text->Settings();
    settings.align = height > 0 ? TextAlign::Center : TextAlign::Left;
    text->SetSettings(settings);
    if (height <= 0) return;  // turning the phone lays it down
    auto* upright = feature->Get<Upright>();
    auto put = [upright](Object* object, const Rectangle& rect) { upright->Add(object, rect, rect); };
    Rectangle whole = feature->Rect();
    whole.size.y = height;
    put(feature, whole);
    float picture = height * 0.45f;
    put(feature->Child("Icon"), {.anchorMin = {0.5f, 1},
                                 .anchorMax = {0.5f, 1},
                                 .pivot = {0.5f, 1},
                                 .position = {0, -edge},
                                 .size = {picture, picture}});
    // The text is drawn 1.4 times larger, so its box is divided by that first. At height 400 the
    // picture takes 180 and the words 160, with 24 above, 24 below and 12 between them.
    put(text->Host(), {.anchorMin = {0.5f, 0},
                       .anchorMax = {0.5f, 0},
                       .pivot = {0.5f, 0},
                       .position = {0, edge},
                       .size = Vec2{whole.size.x - 2 * edge, height - picture - 2.5f * edge} / large,
                       .scale = {large, large}});
  }

  static constexpr float heading = 76, gap = 24, edge = 24, large = 1.4f, lowest = 280, tallest = 480;
  float given = 0;
};

const Component::Known<UprightGrid> grid;
const Component::Known<RoomyFeatures> features;

}  // namespace
}  // namespace slots
