#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/data/Field.h"
#include "engine/scene/Component.h"
#include "shell/autostart/AutoStartHandlers.h"

namespace shell {

// Raised when the player wants to see a recorded spin.
struct ReplayAskedEvent {
  std::string gameId, userId;
};

// Opens the page that a link or a push asks for, at the start and later, if the player may open it.
class GameAutoStartController : public Component {
 public:
  // True while it is being decided. No popup may open meanwhile.
  static bool IsTransitionChecking() { return isTransitionChecking; }
  static bool PageNameIsGame(const std::string& name);
  static bool PageNameIsPage(const std::string& name);

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  Routine Begin();
  void GoTo(const std::string& pageName, const std::string& param);
  Routine Open(std::string pageName, std::string param);
  void OnAsked(std::string pageName, std::string param);
  PageId WhereTo(const std::string& pageName) const;
  bool MayPlay(const std::string& game) const;

  std::vector<Ref<AbstractAutoStartHandler>> prioritorizedHandlersList = field("prioritorizedHandlersList");
  static inline bool isTransitionChecking = false;
};

}  // namespace shell
