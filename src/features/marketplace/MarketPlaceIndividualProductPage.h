#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "features/marketplace/MarketPlaceController.h"
#include "features/marketplace/PurchasePopups.h"
#include "features/marketplace/SmallRaffleView.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/lists/RecycledList.h"
#include "shell/tabs/MarquellRulesPartButton.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace features::marketplace {

// Whether this player can buy a product.
NAMED_ENUM(TypeStatusProductItem, None = 0, StillExists = 1, SalesEnded = 2, AlreadyBought = 3, BeforeProductSale = 4)

// The pictures of a product, which the player turns; grey once it is sold out. "panels": where they stand; "picture": a
// template.
class ImageUISwiper : public Component {
 public:
  void SetImageSwiper(const std::vector<std::string>& images, bool isSoldOut);

 private:
  Ref<PagesCarousel> carousel = field("carousel");
  Ref<Object> panels = field("panels");
  Template picture = field("picture");
  std::vector<std::string> shown;
  std::vector<Ref<RemotePicture>> pictures;
};

// Something that was bought: how its delivery stands, and where it waits. A tap tells the rest.
class MySaleItem : public Component {
 public:
  void OnCreate() override;
  void Set(const HistoryProduct& product);
  static float GetValueProgressBar(const HistoryProduct& product);

 private:
  void OnClick();
  Ref<RemotePicture> icon = field("icon");
  Ref<Text> name = field("name"), info = field("info"), status = field("status"), where = field("where");
  Ref<Image> progress = field("progress");
  std::optional<HistoryProduct> data;
};

// One product: its pictures, how many there are, what it costs; and what the player has bought so far. Data: "canvas",
// "tabs", "product", "history" (canvases), "badge" (how many wait for the player), and what they show.
class MarketPlaceIndividualProductPage : public Component {
 public:
  void OnStart() override;
  void Set(const ProductDetaileData& product, bool isAnother);
  void SetActive(bool active) { canvas->SetEnabled(active); }
  void Leave();
  void ShowBought(const Purchase& purchase);
  void ShowPurchases() { SelectTab(1); }
  void ShowPurchasesAlone();  // without a product
  void ShowPurchase(const HistoryProduct& product) { saleDialog->Show(product); }

  static TypeStatusProductItem GetStatus(const ProductDetaileData& product);

 private:
  void SelectTab(int tab);
  void ShowStatus();
  void ShowBalance(const Price& price);
  void GetHistory();
  void ShowHistory();
  void OnClickBuy();
  void OnPrice(const ReqEvtArgs& answer, const Price& read);
  void Buy();
  void OnTimerComplete();

  Ref<Canvas> canvas = field("canvas"), product = field("product"), history = field("history");
  std::vector<Ref<MarquellRulesPartButton>> tabs = field("tabs");
  Ref<Object> badge = field("badge");
  Ref<ImageUISwiper> imageUISwiper = field("imageUISwiper");
  Ref<Text> nameProductText = field("nameProductText"), quantityText = field("quantityText"),
            balanceText = field("balanceText"), statusText = field("statusText");
  Ref<PriceItem> priceItem = field("priceItem");
  Ref<DigitalTimerAnimation> timer = field("timer");
  Ref<Button> buyProduct = field("buyProduct");
  Ref<RecycledList> historyList = field("historyList");
  Ref<ChooseAddressPopup> chooseAddressPopup = field("chooseAddressPopup");
  Ref<SuccessPurchasePopup> successPurchasePopup = field("successPurchasePopup");
  Ref<SalePopup> saleDialog = field("saleDialog");

  std::optional<ProductDetaileData> data;
  Price offered = Default<Price>();  // on the button
  std::vector<HistoryProduct> bought;
  int currentTab = 0;
  Question question{this}, price{this};
};

}  // namespace features::marketplace
