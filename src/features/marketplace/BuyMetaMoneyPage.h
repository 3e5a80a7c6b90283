#pragma once
#include <optional>
#include <string>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/marketplace/SmallRaffleView.h"
#include "features/wallet/MetaMoneyController.h"
#include "shell/popups/PageDialog.h"

namespace features::marketplace {

// A frame that flashes red.
class InputHolderTweenColor : public Component {
 public:
  void PlayTween();

 private:
  Ref<Image> inputHolder = field("inputHolder");
  Sequence motion;
};

// How many tickets? By buttons or on the keypad, never more than the player can pay for and may have. "price": of one;
// "errorMessage": why there can't be more; "frame": of the number.
class BuyMetaMoneyPage : public Component {
 public:
  void OnStart() override;
  void Set(const RaffleDetaileData& raffle, bool hasNewPrice = false);  // which he reads until his next tap
  void CheckPrice(const RaffleDetaileData& fresh);  // closes when the price isn't the one that the player has seen

  // So many the player can pay for; a price of 0 sets no limit.
  static long long GetMaxAmountTicket(const Price& price, const MetaMoneyBalanceData& money);
  static constexpr long long most = 1'000'000;

 private:
  void FindMost();  // how many he can have, and why no more
  void SetAmountTicket(long long amount);
  void ShowAmount(long long amount);  // also too many, which aren't for sale
  void OnClickAddTicket() { SetAmountTicket(amountTicket + 1); }
  void OnClickSubtractTicket() { SetAmountTicket(std::min(amountTicket - 1, maxTicket)); }
  void OnClickMaxTicket() {
    if (maxTicket) SetAmountTicket(maxTicket);
    else ShowErrorMessage();
  }
  void OnClickActivateNumericPad();
  void CloseNumericPad();
  void ShowErrorMessage();
  void BuyTicket();
  void OnPrice(const ReqEvtArgs& answer, long long amount);
  void Aside(bool aside);  // the keypad needs room

  Ref<PageDialog> dialog = field("dialog");
  Ref<Text> amountTicketText = field("amountTicketText"), errorMessage = field("errorMessage");
  Ref<Button> addTicketButton = field("addTicketButton"), subtractTicketButton = field("subtractTicketButton"),
              maxTicketButton = field("maxTicketButton"), activateNumericPad = field("activateNumericPad"),
              buyTicketButton = field("buyTicketButton");
  Ref<InputHolderTweenColor> frame = field("frame");
  Ref<PriceItem> price = field("price");
  Ref<FooterMetaMoney> footerMetaMoney = field("footerMetaMoney");

  std::optional<RaffleDetaileData> raffleDetaileData;
  long long amountTicket = 0, maxTicket = 0;
  std::string whyNoMore;
  bool isAside = false, isPriceNew = false;
  Question asking{this};
  Sequence message;
};

}  // namespace features::marketplace
