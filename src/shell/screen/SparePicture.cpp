#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/lists/RecycledList.h"

namespace shell {

// While the screen stands, a short page moves towards the thumb, and this picture stands above it: right down to the
// button in its foot, if it has one, else what room is left lies on both sides of the page. An open keypad has the page
// stand on it. Data: "least" (less room stays where it is), "most" (the picture is no larger), "words" (below the
// picture).
class SparePicture : public Component {
 public:
  void OnStart() override {
    Ref(Get<Image>())->SetEnabled(false);
    list = Host()->Parent()->GetBelow<ScrollView>();
    // After the layout, so that nobody sees the page jump.
    World::Current().Layout.Subscribe(this, &SparePicture::Fit);
  }

 private:
  void Fit() {
    if (!list || !Host()->IsActiveInTree() || !Host()->IsShown()) return;
    float room = Display::Shared().IsPortrait() ? Room() : 0;
    const Object* foot = Host()->Parent()->Child("Foot");
    bool leadsOn = foot && foot->Size().y > air;
    room = room < least ? 0 : std::lerp(std::min(room, most + air), room, leadsOn ? 1 : above);
    if (std::abs(room - given) < 0.5f) return;
    Give(room);
  }

  // What the page would leave below its contents if it began at the top.
  float Room() const {
    auto* rows = list->Get<RecycledList>();
    float taken = rows ? rows->HeightOfContents() : list->Content() ? list->Content()->Size().y : 0;
    if (taken <= 0) return 0;
    float left = list->Viewport()->Size().y + given - taken;
    auto* pad = UniversalNumericPad::Instance();
    float below = list->Viewport()->LocalArea().Bottom();
    const Object* screen = Host();
    while (screen->Parent()) screen = screen->Parent();
    float foot = list->Viewport()->World()({0, below}).y - screen->World()(screen->LocalArea().min).y;
    return left - std::max(0.0f, (pad ? pad->CoveredBelow() : 0) - foot);
  }

  void Give(float room) {
    Object* page = Host()->Parent();
    if (auto* column = page->Get<LayoutGroup>()) {
      Insets padding = column->GetPadding();
      padding.top += room - given;
      column->SetPadding(padding);
    } else {
      Object* whole = list->Host();
      whole->SetOffsets(whole->OffsetMin(), whole->OffsetMax() - Vec2{0, room - given});
    }
    given = room;
    layout::Refresh(page);
    Need<Image>()->SetEnabled(room > 0);
    if (words) words->SetActive(room > 0);
    float said = words ? words->Size().y : 0, size = std::min(room - air - said, most);
    Host()->SetRect(
        {.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .position = {0, (said - room) / 2}, .size = {size, size}});
  }

  static constexpr float air = 48, above = 0.35f;
  float least = field("least", 240.0f), most = field("most", 300.0f), given = 0;
  Ref<Object> words = field("words");
  Ref<ScrollView> list;
};

namespace {
const Component::Known<SparePicture> known;
}

}  // namespace shell
