#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotLook.h"
#include "slots/view/SlotBackgroundController.h"

namespace slots {
namespace {

constexpr float screenWidth = 720, sceneWidth = 860, topPanel = 88;  // in portrait
constexpr float nearer = 1.25f;      // how much larger the ground is drawn before the reels than behind them
constexpr float groundPart = 0.17f;  // the lowest part of the picture, which shows only ground in its middle
constexpr float plainColumn = 0.4f;  // where, from side to side, nothing stands on the picture's lower edge
constexpr float shade = 64;          // the height of the shadow that the frame throws on the ground
constexpr float calm = 120;          // the height in which the ground's lower edge fades
constexpr float rim = 22;            // the lower edge of the frame's picture, which is only a shadow
constexpr Color inShade{0.6f, 0.6f, 0.6f, 1};
// Darkens the picture in landscape, where it fills the screen and would draw the eye away from the reels.
constexpr Color dusk{0.1f, 0.04f, 0.2f, 0.3f};

// Draws the place where a game is played, from one picture. In landscape the picture covers the screen. In portrait its
// lower edge is at the upper edge of the reels, and it is a little wider than the screen; the sky continues above it.
// The ground below the reels is the lowest part of the same picture, drawn larger, or a picture of its own if the game
// has one (`SlotLook::ground`).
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
    // Beside the reels, which only a wide screen shows, and around the panel the picture's lower edge fades.
    const float plain = rows / 3;  // above what may edge the picture, such as Hennovar's footlights
    mesh.Add({top - calm, top}, {calm / (scale * size.y), 0}, far);
    mesh.Fade({foot, top}, plain);
    if (!kind.empty()) mesh.middle = plainColumn;
    mesh.Add({foot, top}, {rows, rows}, close, inShade, {1, 1, 1, 0});
    mesh.Add({foot - shade, foot}, {inLight, rows}, close, {}, inShade);
    mesh.Add({ground, foot - shade}, {0, inLight}, close);
    mesh.Fade({area.min.y, ground + calm}, plain);
    painter.DrawMesh(GetPicture(), mesh.points, mesh.triangles);
    if (!kind.empty()) {
      PicturePtr texture = Picture::Find("grounds/" + kind);
      Vec2 laid = texture->Size() * wide;
      painter.Draw(texture, {{area.Center().x - laid.x / 2, foot - laid.y}, laid});
    }
    // While the frame is faded out for something else, the whole picture is seen in its place.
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
    float middle = 0.5f;  // which column of the picture is in the middle of the screen
    std::vector<MeshPoint> points;
    std::vector<uint16_t> triangles;

    // Fills the screen from side to side between the heights `at`, with the rows `of` the picture. `part` says how much
    // of the picture's width is seen.
    void Add(Span at, Span of, float part, Color low = {}, Color high = {}) {
      if (at.high <= at.low) return;
      auto first = static_cast<uint16_t>(points.size());
      for (auto [y, row, color] : {std::tuple(at.low, of.low, low), std::tuple(at.high, of.high, high)})
        for (float side : {-0.5f, 0.5f})
          points.push_back(
              {{area.Center().x + side * area.size.x, y}, {middle + side * part, row}, color * ColorAt(y)});
      for (int corner : {0, 1, 3, 0, 3, 2}) triangles.push_back(static_cast<uint16_t>(first + corner));
    }
    // From its upper end on, what is drawn there fades into one colour: that of the row `of` in its plain column.
    void Fade(Span at, float of) {
      const float before = std::exchange(middle, plainColumn);
      Add({at.high - calm, at.high}, {of, of}, 0, {}, {1, 1, 1, 0});
      Add({at.low, at.high - calm}, {of, of}, 0);
      middle = before;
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
