#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/data/Field.h"
#include "engine/scene/Component.h"
#include "shell/autostart/AutoStartHandlers.h"

namespace shell {

// The player wants to see somebody's spin again; the code that shows replays listens to this.
struct ReplayAskedEvent {
  std::string gameId, userId;
};

// Opens what the client was started for, and later whatever a push or a link asks for: as far as this player may go
// there.
class GameAutoStartController : public Component {
 public:
  // While it decides, nothing else may pop up.
  static bool IsTransitionChecking() { return isTransitionChecking; }
  static bool PageNameIsGame(const std::string& name);
  static bool PageNameIsPage(const std::string& name);

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  Routine Begin();
  Routine Open(std::string pageName, std::string param);
  void OnAsked(std::string pageName, std::string param);
  PageId WhereTo(const std::string& pageName, const std::string& param) const;
  bool MayPlay(const std::string& game) const;

  std::vector<Ref<AbstractAutoStartHandler>> prioritorizedHandlersList = field("prioritorizedHandlersList");
  static inline bool isTransitionChecking = false;
};

}  // namespace shell
