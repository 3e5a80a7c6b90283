#pragma once
#include "app/Layers.h"
#include "engine/scene/Component.h"

namespace app {

// Downloads are thrown away once for each new word that the casino sends for it: at the next start, since games and
// pictures of now come from them.
class AssetsCacheReset : public Component {
 public:
  void OnStart() override;

 private:
  void Try();
};

}  // namespace app
