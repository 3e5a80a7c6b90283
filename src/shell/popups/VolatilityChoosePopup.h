#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/IPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "services/popups/PopupUniversal.h"

namespace shell {

// The skins and volatilities that a game of several has now.
struct GameEntry {
  int id = 0, order = 0;
  DateTime openDate;
  std::string skinTagEn, skinTagRu;
  bool skinNameIsForced = false, isOpenedToday = false;
};
class ISkinsUnlockController {
 public:
  virtual ~ISkinsUnlockController() = default;
  virtual std::vector<GameEntry> UnlockedGames() const = 0;    // by their order
  virtual std::vector<int> AvailableVolatilities() const = 0;  // of 1 to 3
  virtual int DefaultVolatility() const = 0;
};

// A look of the game that can be chosen. "gift": while it is new to the player.
struct SelectSkinButton : Component {
  Ref<engine::Button> button = field("button");
  Ref<engine::Text> text = field("text");
  Ref<Object> gift = field("gift");
};

// Asks how wild a game shall play and how it shall look, before it opens. Data besides those of PopupUniversal:
// "volatilityChooseButtons", "skinButtons", "randomSkinButton", "selectedSprite", "unselectedSprite".
// A tap beside it answers nothing.
class VolatilityChoosePopup : public PopupUniversal {
 public:
  void OnStart() override;
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void OnClickOk() override;
  void UpdateMainText(const std::string&) override {}
  using PopupUniversal::AddButtonCallback;
  void AddButtonCallback(int index, std::function<void(int volatility, int skin)> callback) override;

  void OnVolatilityClick(int volatility);  // 1 to 3
  void OnSkinClick(int index);             // of the button, from 0
  void SelectRandom();

 private:
  void CloseOnMissClick() override { Dismiss(); }
  void SetUpVolatilities(const ISkinsUnlockController* unlock);
  void SetUpSkins();
  std::string LabelOf(const GameEntry& entry) const;
  bool IsNew(const GameEntry& entry) const;
  void OnDemoUpdated(bool demo);
  void Mark(SelectSkinButton* button, bool selected);

  std::vector<Ref<Button>> volatilityChooseButtons = field("volatilityChooseButtons");
  std::vector<Ref<SelectSkinButton>> skinButtons = field("skinButtons");
  Ref<SelectSkinButton> randomSkinButton = field("randomSkinButton");
  std::string selectedSprite = field("selectedSprite"), unselectedSprite = field("unselectedSprite");
  std::vector<GameEntry> skins;  // that have a button
  std::function<void(int, int)> chosen;
  int selectedInput = 1, selectedSkin = 1;
  bool isRandomSelected = false, isWired = false;
};

}  // namespace shell
