#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRectFaster.h"
#include "lobby/interfaces/LobbyInterfaces.h"

namespace lobby {

// Beside the lobby's list: brings a tile to the middle of the view, as far as the list reaches.
class LobbyCenterOnItem : public Component, public ILobbyCenterOnItem {
 public:
  void CenterOnItem(Object* target, std::function<void()> callback) override {
    auto* scroll = Get<ScrollRectFaster>();
    Object* content = scroll ? scroll->Content() : nullptr;
    if (!content || !target) return callback ? void(CallLater(this, 0, std::move(callback))) : void();
    layout::Refresh(content);
    Object* view = scroll->Viewport();
    float furthest = std::max(0.0f, content->Size().x - view->Size().x);
    float middle = view->ToLocal(target->WorldCenter()).x - view->LocalArea().Center().x;
    scroll->StopMovement();
    moving.Kill();
    moving = MoveXTo(content, std::clamp(content->Rect().position.x - middle, -furthest, 0.0f), duration);
    moving.SetEase(Ease::OutQuad).OnComplete(std::move(callback));
  }

 private:
  float duration = field("duration", 0.7f);
  Tween moving;
};

namespace {
const Component::Known<LobbyCenterOnItem> known;
}

}  // namespace lobby
