#include "engine/device/Display.h"
#include "engine/ui/CanvasGroup.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/widgets/HeightOfContent.h"

namespace shell {
namespace {

// Stands clear of the keypad: above it while the phone stands, and in the middle of the room beside it while it lies.
// A card may be too high: then its list takes less, so that its head stays in sight.
// Data: "behind" (what the pad would half cover, gone meanwhile), "beside" (what stands on its other side then, where
// there is room).
class ClearOfPad : public Component {
 public:
  void OnFrame() override {
    const auto* pad = UniversalNumericPad::Instance();
    constexpr float gap = 24;
    bool isPortrait = Display::Shared().IsPortrait(), isBeside = !isPortrait && pad && pad->IsActive();
    if (std::exchange(wasPortrait, isPortrait) != isPortrait) return void(moved = {});  // all is laid out anew
    if (!Host()->IsShown() || !Host()->Parent()) return void(isNew = true);
    Area home = Host()->LocalArea();
    const Object* page = Host()->Parent();
    Vec2 corner = page->ToLocal(Host()->World()(home.min)) - page->LocalArea().min - moved;
    Vec2 wanted;
    bool isShared = false;
    if (isPortrait && pad) wanted.y = std::max(0.0f, pad->CoveredBelow() - corner.y);
    if (isBeside) {
      float room = page->LocalArea().size.x - pad->Width() - home.size.x,
            left = beside ? room - beside->Host()->Size().x : 0;
      isShared = left > 3 * gap;
      wanted.x = pad->Width() + (isShared ? left / 3 : std::max(gap, room / 2)) - corner.x;
    }
    const float step = std::exchange(isNew, false) ? 1 : std::min(1.0f, 14 * Time().delta);
    gone += ((wanted.x != 0 || wanted.y != 0 || (isPortrait && IsInTheWay()) ? 1.0f : 0.0f) - gone) * step;
    if (behind) behind->SetAlpha(1 - gone);
    there += ((isShared ? 1.0f : 0.0f) - there) * step;
    if (beside) beside->SetAlpha(there);
    Vec2 next{std::lerp(moved.x, wanted.x, step), wanted.y};
    Host()->SetPosition(Host()->Rect().position + next - moved);
    moved = next;
    for (HeightOfContent* list : Host()->GetAllBelow<HeightOfContent>())
      if (list->Host()->IsShown()) list->Shorten(CutOff(list->Host()));
  }

 private:
  // How much too high the card is in which this stands.
  float CutOff(const Object* card) const {
    while (card->Parent() != Host()) card = card->Parent();
    const Object* page = Host()->Parent();
    float top = page->ToLocal(card->World()(card->LocalArea().Max())).y;
    return (top + headroom - page->LocalArea().Max().y) / Host()->Rect().scale.y;
  }
  static constexpr float headroom = 16;

  // A high card would hide all but the head of who stands behind it.
  bool IsInTheWay() const {
    if (!behind) return false;
    const Object* back = behind->Host();
    Area area = back->LocalArea();
    float chest = back->World()(area.min + area.size / 4).y;
    return std::ranges::any_of(Host()->Children(), [chest](const Object* card) {
      return card->IsActiveInTree() && card->IsShown() && card->World()(card->LocalArea().Max()).y > chest;
    });
  }

  Ref<CanvasGroup> behind = field("behind"), beside = field("beside");
  Vec2 moved;
  float gone = 0, there = 0;
  bool wasPortrait = Display::Shared().IsPortrait(), isNew = true;  // on the screen
};
const Component::Known<ClearOfPad> known;

}  // namespace
}  // namespace shell
