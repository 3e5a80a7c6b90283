#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"
#include "services/theme/Themed.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// An amount on a tile. "description": Texts; "frame": shown while it is the likely one.
class PresetDepositUI : public Component {
 public:
  void OnCreate() override;
  void SetPresetDeposit(const TransactionAmount& preset, bool hasPicture);
  void HighlightPresetDeposit(bool on) { frame->SetActive(on); }
  const TransactionAmount& PresetDeposit() const { return *presetDeposit; }
  Event<PresetDepositUI*> Clicked;

 private:
  void OnClicked() { Clicked.Raise(this); }

  std::optional<TransactionAmount> presetDeposit;
  Ref<Text> amount = field("amount"), title = field("title"), description = field("description");
  Ref<Image> image = field("image");
  Ref<Object> frame = field("frame");
};

// How much? Amounts to tap, one of them offered as the likely one, and one that the player types.
class PresetsPayment : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // a TransactionMethod
  void Deactivate() override;

  void SetLastDeposit(std::optional<Decimal> amount) { lastDeposit = amount.value_or(0); }
  // Opens the keypad with this amount, so that one tap pays it. His own stands there again if he closes it.
  void Offer(const Decimal& amount);
  void OfferAtLeast(const Decimal& least) { Offer(std::max(shownAmount, least)); }
  void Renew(const TransactionsData& methods);  // shows what the casino says now of the way that is open
  Event<TransactionMethod, const TransactionAmount&> Chosen;
  Event<> Filled;
  bool TakesOwn(const Decimal& amount) const;  // whether the player could type this amount

 private:
  void Fill();
  void SuggestAmount();
  void OnBonuses();
  void OnPreset(PresetDepositUI* tile);
  void OnOwn() {
    OpenKeypad([this] { SuggestAmount(); });
  }
  void OpenKeypad(std::function<void()> onClose);
  void OnPadContinue();
  void ShowLikelyAmount();
  void ShowOwnAmount(const Decimal& amount);
  Decimal OwnAmount() const;
  Decimal Most() const;
  void Choose(TransactionAmount amount, const std::string& name);

  TransactionMethod method;
  Decimal lastDeposit, shownAmount;  // his own, which opens with the keypad again
  Template tile = field("tile");
  Ref<Object> tiles = field("tiles");
  Ref<Text> methodName = field("methodName"), how = field("how");
  Ref<PresetDepositUI> ownTile = field("ownTile");
  Ref<Image> picture = field("picture");
  Ref<Text> ownAmount = field("ownAmount"), limitText = field("limitText"), fee = field("fee");
  Ref<Themed> ownLook = field("ownLook");
  std::vector<Ref<PresetDepositUI>> presetDepositUIs;
};

}  // namespace features::payments
