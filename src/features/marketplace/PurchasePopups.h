#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "features/marketplace/MarketPlaceController.h"
#include "features/wallet/PriceImage.h"
#include "shell/lists/RecycledList.h"
#include "shell/popups/PageDialog.h"
#include "shell/widgets/RemotePicture.h"

// What opens over the marketplace around a purchase. Each stands on a `shell/Dialog`.
namespace features::marketplace {

// Follows a purchase: what it costs turns until the casino has decided. "gems": a picture for each currency.
class LoadingPurchasePopup : public Component {
 public:
  void OnCreate() override;
  void Activate(const Price& price);
  void SetState(ItemBackendStatus status, const Purchase& purchase, const Json& answer);
  void Deactivate() { Need<PageDialog>()->Hide(); }

  static std::pair<const char*, const char*> TermsOf(ItemBackendStatus status, const Price& price);  // title and text
  static std::string TicketsOf(const Purchase& purchase, const Json& answer);  // how many, their numbers, what was paid

 private:
  void Say(ItemBackendStatus status);
  std::vector<std::pair<MetaCurrency, Ref<Object>>> gems = field("gems");
  Ref<Text> titleText = field("titleText"), descriptionText = field("descriptionText");
  Ref<Button> button = field("button");
  Price shown = Default<Price>();
  Tween closing;
};

// Where shall it be sent? "product": its name; "purchaseButton": says what it costs.
class ChooseAddressPopup : public Component {
 public:
  void OnCreate() override;
  void Show(const ProductDetaileData& product);
  void CheckPrice(const ProductDetaileData& fresh);  // closes when the price isn't the one that the player has seen

 private:
  void Fill();
  void OnClickPurchaseButton();
  Ref<Text> product = field("product");
  Ref<RecycledList> list = field("list");
  Ref<Button> purchaseButton = field("purchaseButton");
  std::optional<ProductDetaileData> detailedData;
  std::optional<int> chosen;  // the number of the point
  Question price{this};
};

// A point to choose.
class AddressItem : public Component {
 public:
  void OnCreate() override;
  void Set(const PickUpPoint& point, bool isChosen, std::function<void()> choose);

 private:
  void OnClick() {
    if (choose) choose();
  }
  void Warn(bool on);
  void Turn();
  Ref<Text> city = field("city"), street = field("street"), warning = field("warning");
  Ref<Object> mark = field("mark");
  std::function<void()> choose;
  std::pair<int, bool> shown{-1, false};  // the point, and whether it is chosen
  Tween turning;
};

// Confirms a purchase: what was bought for how much, and where to pick it up, or that its link stands among the
// purchases.
class SuccessPurchasePopup : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& name, const Price& price, const PickUpPoint* point, bool isLink);
  Event<> NextClicked;

 private:
  void OnClick();
  Ref<Text> what = field("what"), text = field("text");
  Ref<Button> nextButton = field("nextButton");
};

// Somebody was faster; there is something else.
class AlreadySoldPopup : public Component {
 public:
  void OnCreate() override;
  void Show(const ShortNextMarketplace& next);
  Event<long long> NextRaffleClicked;

 private:
  void OnClickButton();
  Ref<Text> prizeText = field("prizeText");
  Ref<RemotePicture> icon = field("icon");
  Ref<Button> buttonNext = field("buttonNext");
  long long id = 0;
};

// A purchase whole: where it waits, how long and on which map, or its link. Data: "name", "text", "map", "firstMap",
// "secondMap", "link", and the beginnings of links to maps, "prefixYandex" and "prefixGoogle".
class SalePopup : public Component {
 public:
  void OnCreate() override;
  void Show(const HistoryProduct& product);

 private:
  void OnClickYandexButton();
  void OnClickGoogleButton();
  void OnClickLink();
  Ref<Text> name = field("name"), text = field("text");
  Ref<RemotePicture> map = field("map");
  Ref<Button> yandexButton = field("yandexButton"), googleButton = field("googleButton"), link = field("link");
  std::string prefixYandex = field("prefixYandex"), prefixGoogle = field("prefixGoogle");
  std::optional<HistoryProduct> data;
};

}  // namespace features::marketplace
