#pragma once
#include <map>

#include "core/Manager.h"
#include "play/panel/BetView.h"

namespace engine {
class CanvasGroup;
}

namespace play {

NAMED_ENUM(PriorityHud, None = 0, Low = 1, Medium = 2, High = 3)

// Decides which bet panel a game shows. Every game has its own. A feature may register one with a higher priority,
// which then replaces it. The game's own panel is hidden meanwhile, but goes on working.
class HUDController : public Manager {
 public:
  void OnStart() override;

  BetView* GetHud() const;  // the most important one
  void RegistrationWithPriority(BetView* viewBet, PriorityHud priority);
  void DeleteHud(BetView* viewBet, PriorityHud priority);
  void SetActiveHighPriorityHud(Object* slotGame);  // call it when the game is shown, or when panels have changed

  void WarpTopPanelAndHud(Object* slotGame);  // hides both
  void UnWarpTopPanel();                      // shows both again, unless another panel replaces the game's

  Event<> HudUpdated;

 private:
  enum class Wrapped { Hud, TopPanel };
  BetType ActiveType() const;
  void Wrap(Wrapped what, Object* target);
  void Unwrap(Wrapped what);
  void ShowWrappers(bool show);
  void OnValidateStopButton(bool valid);

  Ref<BetView> defaultHud = field("defaultHud");
  std::map<PriorityHud, Ref<BetView>> betViews;
  std::map<BetType, Ref<Object>> betViewsInstances;
  std::map<Wrapped, Ref<CanvasGroup>> wrappers;
  Ref<BetView> betView;   // the panel that is used
  Ref<BetView> mirrored;  // the game's own panel, whose stop button the other one copies
};

}  // namespace play
