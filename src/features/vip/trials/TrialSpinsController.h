#pragma once
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/vip/VipManager.h"
#include "play/page/GameEvents.h"
#include "services/popups/PopupUniversal.h"

namespace features::vip {

VipStatus LowestOf(const std::vector<VipStatus>& statuses);  // None for an empty list

// The trial spins that are left, on the bet panel. "ring": empties with them.
class TrialSpinCounter : public Component {
 public:
  void Set(VipStatus status, int left, int all);

 private:
  Ref<Image> emblem = field("emblem"), ring = field("ring");
  Ref<Text> count = field("count");
};

// Tells that the trial spins are used up, and which status would open the game.
class EndTrialSpinsPopup : public PopupStandard {
 public:
  void UpdateData(const Param& data) override;  // the status

 private:
  Ref<Object> seal = field("seal");
  Ref<Image> emblem = field("emblem"), back = field("back"), border = field("border");  // in the colour of the status
};

// Counts the trial spins in a game that the player's status doesn't open, and shows the way on after the last. Data:
// "counter" (a template).
class TrialSpinsController : public Manager {
 public:
  void OnStart() override;

 private:
  void OnGameOpened(const GameOpened& game);
  void RemoveCounter();
  void Show(std::optional<int> left);
  void CheckWidget();
  void ShowEndTrialPopUp();

  Template prefab = field("counter");
  Ref<TrialSpinCounter> widget;
  Ref<Object> place;                         // on the panel of the game that was opened last
  std::optional<LobbyGameData> currentData;  // of that game
};

}  // namespace features::vip
