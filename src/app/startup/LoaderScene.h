#pragma once
#include <memory>

#include "app/Layers.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"

namespace app {

// Brings the main scene in the background and shows how far it is.
class LoaderScene : public Component {
 public:
  void StartLoadingScene();

  void OnStart() override;
  void OnFrame() override;

 private:
  Routine Load();

  Ref<Text> text = field("text");
  std::shared_ptr<World::Loading> operation;
  bool started = false;
};

}  // namespace app
