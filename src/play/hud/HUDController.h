#pragma once
#include <map>

#include "core/Manager.h"
#include "play/panel/BetView.h"

namespace engine {
class CanvasGroup;
}

namespace play {

NAMED_ENUM(PriorityHud, None = 0, Low = 1, Medium = 2, High = 3)

// Says which bet panel a game shows. Every game brings its own; a feature may register a more important one, which then
// stands in its place, while the game's own panel lives on unseen inside a wrapper.
class HUDController : public Manager {
 public:
  void OnStart() override;

  BetView* GetHud() const;  // the most important one
  void RegistrationWithPriority(BetView* viewBet, PriorityHud priority);
  void DeleteHud(BetView* viewBet, PriorityHud priority);
  void SetActiveHighPriorityHud(Object* slotGame);  // the game is shown, or its panel changes

  void WarpTopPanelAndHud(Object* slotGame);  // both out of sight
  void UnWarpTopPanel();                      // and the game's panel, unless another one takes its place

  Event<> OnHudUpdate;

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
  Ref<BetView> betView;   // the one in use
  Ref<BetView> mirrored;  // the game's own, whose stop button the other one follows
};

}  // namespace play
