#pragma once
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "features/wallet/MetaMoneyFlyer.h"
#include "services/popups/PopupUniversal.h"

namespace features::wallet {

// The balance of meta-money in the top panel: how many crystals there are, what was just won, and what they are for.
// Every feature asks it whether the player can pay.
class MetaMoneyController : public Manager {
 public:
  bool HaveEnoughMoney(MetaCurrency currency, const Decimal& amount) const;

  void OnStart() override;

 private:
  void SetTopPanel(PageId page);
  void UpdateBalance(bool forceUpdate);
  void ShowGains(const MetaMoneyBalanceData& before, const MetaMoneyBalanceData& now);
  void ShowPopupMetaMoney();

  void OnBalanceUpdated();
  void OnDemoUpdated(bool demo);
  void OnPlayerChanged();
  void OnLobbyUpdated() { SetTopPanel({}); }
  void OnPageChange(IPage* page);
  void OnFlightEnded();

  Ref<MetaMoneyFlyer> metaMoneyFlyer = field("metaMoneyFlyer");
  Ref<Canvas> canvas = field("canvas");
  Ref<Text> amountText = field("amountText");
  Ref<Button> buttonMetaMoney = field("buttonMetaMoney");
  std::optional<MetaMoneyBalanceData> cashedData;  // what gains are measured against
};

// What the currencies are for, and how much of them there is.
class PopupMetaMoney : public PopupUniversal {
 public:
  void UpdateUpMainText(const Decimal& crystals, const Decimal& sparks, bool activeSparks);

 private:
  Ref<Text> youHaveText = field("youHaveText");
  Ref<TextImage> sparksText = field("sparksText");
};

// All balances at the foot of a page.
class FooterMetaMoney : public Component {
 public:
  void OnCreate() override;
  void OnStart() override { SetPriceImages(); }
  void SetPriceImages();
  void SetActive(bool active) { canvasGroup->SetAlpha(active ? 1 : 0); }

 private:
  std::vector<Ref<PriceImage>> metaMoney = field("metaMoney");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
};

}  // namespace features::wallet
