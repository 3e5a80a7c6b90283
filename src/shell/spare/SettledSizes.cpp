#include "engine/device/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"

// Sizes that a layout found once, and that stay: for what must not move when its contents change.
namespace shell {
namespace {

void Freeze(Object* object, Vec2 size) {
  auto* element = object->Get<LayoutElement>();
  (element ? element : object->Add<LayoutElement>())->SetPreferred(size);
}

// As wide as its text, and a little more.
struct PreferredWidthOffset : Component {
  float extraWidth = field("extraWidth", 3.0f);
  void OnStart() override { Settle(); }
  Routine Settle() {
    co_await NextFrame();
    if (auto* text = Get<Text>()) Freeze(Host(), {text->PreferredWidth() + extraWidth, -1});
  }
};

// As high as it has become. Data: "timeHold" (seconds until then).
struct AutoLayoutHeight : Component {
  float timeHold = field("timeHold", 1.0f);
  void OnStart() override { Settle(); }
  Routine Settle() {
    co_await Seconds(timeHold);
    Freeze(Host(), {-1, Host()->Size().y + 2});
  }
};

// After a second its children stay where they are, too.
struct RemoveLayoutComponents : Component {
  void OnStart() override { Settle(); }
  Routine Settle() {
    co_await Seconds(1);
    Vec2 size = Host()->Size();
    for (Component* one : Host()->Components())
      if (dynamic_cast<ContentSizeFitter*>(one) || dynamic_cast<LinearLayoutGroup*>(one)) one->Destroy();
    Freeze(Host(), size);
  }
};

// As wide as the screen, whatever stands around it. Data: "offset" (what it leaves free).
struct WideNode : Component {
  float offset = field("offset", 230.0f);
  void OnStart() override {
    Display::Shared().Changed.Subscribe(this, &WideNode::Fit);
    Fit();
  }
  void Fit() {
    const Object* screen = Canvas::ScreenOf(Host());
    if (screen) Host()->SetSize({screen->Size().x - offset, Host()->Size().y});
  }
};

const Component::Known<PreferredWidthOffset> width;
const Component::Known<AutoLayoutHeight> height;
const Component::Known<RemoveLayoutComponents> both;
const Component::Known<WideNode> wide;

}  // namespace
}  // namespace shell
