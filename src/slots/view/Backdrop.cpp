#include <tuple>

#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotLook.h"
#include "slots/view/SlotBackgroundController.h"

namespace slots {
namespace {

constexpr float screenWidth = 720, sceneWidth = 860, topPanel = 88;  // of an upright phone
constexpr float nearer = 1.25f;      // the ground before the reels than that behind them
constexpr float groundPart = 0.17f;  // of the picture: what is nothing but ground, in its middle
constexpr float plainColumn = 0.4f;  // of its width: nothing stands there on its lower edge
constexpr float shade = 64;          // below the frame
constexpr float rim = 22;            // of the frame's picture, where it only throws a shadow
constexpr Color inShade{0.6f, 0.6f, 0.6f, 1};
// Lying, more of the place shows than of the reels.
constexpr Color dusk{0.1f, 0.04f, 0.2f, 0.3f};

// The place where a game is played: one picture for either way to hold the phone. Lying it covers the screen, at dusk.
// Upright it ends at the upper edge of the reels, a little wider than the screen, so that what stands at its sides
// frames the character, and its sky goes on above. Before the reels lies its own ground once more, larger, or what the
// game has in its place.
class Backdrop : public Image {
 public:
  void Paint(Painter& painter, Area area) override {
    auto* place = GetInParents<SlotBackgroundController>();
    Object* frame = place ? place->Frame() : nullptr;
    if (!frame || !GetPicture()) return Image::Paint(painter, area);
    if (!Display::Shared().IsPortrait()) {
      Image::Paint(painter, area);
      return painter.Fill(area, dusk);
    }
    const std::string& kind = SlotLook::Of(place->Game()).ground;
    Area reels = frame->LocalArea();
    const float top = Host()->ToLocal(frame->World()(reels.Max())).y,
                foot = Host()->ToLocal(frame->World()(reels.min + Vec2{0, rim})).y;
    Vec2 size = GetPicture()->Size();
    const float wide = area.size.x / screenWidth,
                scale = std::max(wide * sceneWidth / size.x, (area.Max().y - topPanel - top) / size.y),
                far = area.size.x / (size.x * scale), horizon = top + scale * size.y;
    const float close = kind.empty() ? far / nearer : 0, rows = kind.empty() ? groundPart : thin,
                ground = foot - groundPart * size.y * scale * nearer, inLight = rows * (1 - shade / (foot - ground));
    Mesh mesh{area, colors};
    mesh.Add({horizon, area.Max().y}, {1 - thin, 1 - thin}, far);
    mesh.Add({top, horizon}, {0, 1}, far);
    // Beside the reels the one leads to the other.
    mesh.Add({foot, top}, {thin, thin}, far);
    if (!kind.empty()) mesh.middle = plainColumn;
    mesh.Add({foot, top}, {rows, rows}, close, inShade, {1, 1, 1, 0});
    mesh.Add({foot - shade, foot}, {inLight, rows}, close, {}, inShade);
    mesh.Add({ground, foot - shade}, {0, inLight}, close);
    mesh.Add({area.min.y, ground}, {thin, thin}, close);
    painter.DrawMesh(GetPicture(), mesh.points, mesh.triangles);
    if (!kind.empty()) {
      PicturePtr texture = Picture::Find("grounds/" + kind);
      Vec2 laid = texture->Size() * wide;
      painter.Draw(texture, {{area.Center().x - laid.x / 2, foot - laid.y}, laid});
    }
    // Where the reels make room for something else, the place closes behind it.
    auto* group = frame->Get<CanvasGroup>();
    if (!group || group->GetAlpha() >= 1) return;
    painter.tint.a *= 1 - group->GetAlpha();
    Image::Paint(painter, area);
  }

 private:
  static constexpr float thin = 1 / 720.0f;  // a row of the picture
  struct Span {
    float low, high;
  };
  struct Mesh {
    Area area;
    const std::vector<Color>& colors;
    float middle = 0.5f;  // of the picture, on that of the screen
    std::vector<MeshPoint> points;
    std::vector<uint16_t> triangles;

    // A stretch of the screen from side to side with the rows `of` the picture, `part` of its width.
    void Add(Span at, Span of, float part, Color low = {}, Color high = {}) {
      if (at.high <= at.low) return;
      auto first = static_cast<uint16_t>(points.size());
      for (auto [y, row, color] : {std::tuple(at.low, of.low, low), std::tuple(at.high, of.high, high)})
        for (float side : {-0.5f, 0.5f})
          points.push_back(
              {{area.Center().x + side * area.size.x, y}, {middle + side * part, row}, color * ColorAt(y)});
      for (int corner : {0, 1, 3, 0, 3, 2}) triangles.push_back(static_cast<uint16_t>(first + corner));
    }
    Color ColorAt(float y) const {
      return colors.size() < 2 ? Color{} : Lerp(colors[1], colors[0], (y - area.min.y) / area.size.y);
    }
  };
  std::vector<Color> colors = field("gradient");
};
const Component::Known<Backdrop> known;

}  // namespace
}  // namespace slots
