#pragma once
#include "app/Rooms.h"
#include "engine/scene/Component.h"

namespace app {

// Downloads are thrown away once for each new word that the casino sends for it.
class AssetsCacheReset : public Component {
 public:
  void OnStart() override;

 private:
  void Try();
  static void Apply(const std::string& value);  // or note it for the next start
};

}  // namespace app
