#include "app/Layers.h"
#include "engine/scene/World.h"
#include "engine/ui/ScrollView.h"

// Components that a scene may name: SceneLoader opens another scene, the others change nothing on a phone.
namespace app {
namespace {

struct WebChangeTheme : Component {};
struct WebNotifications : Component {};
struct UIScrollRectWebChanger : Component {
  Ref<ScrollView> scrollRect = field("scrollRect");
  std::string typeInWeb = field("typeInWeb");
};
struct SceneLoader : Component {
  std::string scene = field("scene");
  void OnStart() override { World::Current().LoadScene(scene); }
};

const Component::Known<WebChangeTheme> theme;
const Component::Known<WebNotifications> notifications;
const Component::Known<UIScrollRectWebChanger> scroll;
const Component::Known<SceneLoader> loader;

}  // namespace
}  // namespace app
