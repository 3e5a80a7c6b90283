#pragma once
#include <optional>
#include <vector>

#include "features/marketplace/MarketPlaceController.h"
#include "features/marketplace/MarketPlaceIndividualPage.h"
#include "features/marketplace/MarketPlaceIndividualProductPage.h"
#include "features/marketplace/MarketplaceRules.h"
#include "features/marketplace/PurchasePopups.h"
#include "features/wallet/MetaMoneyController.h"
#include "shell/lists/RecycledList.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/pages/DefaultPage.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::marketplace {

// The marketplace: what there is, and one raffle or product of it as a sub-page that keeps itself fresh. What opens the
// page may name an item: {"type": "raffle", "id": 42}. "marketPlaceIndividualPage": a raffle; "rules": of the open
// item; "purchases": leads to what he has bought.
class MarketPlaceGamePage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  void OnClickRaffle(const RaffleData& item);
  void Open(ItemType type, long long id, bool showsPurchases = false);
  void Refresh();  // the item that is open
  bool MayBuy();   // more of it; if not, he reads for whom it is

 private:
  static std::optional<MarketplaceParamData> TryParseMarketplaceParam(const Param& param);
  void GetRaffles();
  void OnLoadRaffles(const ReqEvtArgs& answer);
  void ScrollTo(const std::optional<MarketplaceParamData>& item);
  void Ask(bool isFresh);
  void OfferPurchases();
  void ShowWayToPurchases(bool on);
  void ShowPurchases();
  void Show(const Json& answer, bool isFresh);
  void OnItemLeft();
  void OnPurchaseEnded(const Purchase& purchase, ItemBackendStatus status, const Json& answer);
  void Forget();

  Ref<RecycledList> list = field("list");
  Ref<FooterMetaMoney> footerMetaMoney = field("footerMetaMoney");
  Ref<LoadingOverlay> overlay = field("overlay");
  Ref<MarketPlaceIndividualPage> marketPlaceIndividualPage = field("marketPlaceIndividualPage");
  Ref<MarketPlaceIndividualProductPage> individualProductPage = field("individualProductPage");
  Ref<DefaultSubPage> itemPage = field("itemPage"), rafflesPage = field("rafflesPage");
  Ref<LoadingPurchasePopup> loadingPurchasePopup = field("loadingPurchasePopup");
  Ref<RulesMarketplaceItem> rules = field("rules");
  Ref<AlreadySoldPopup> alreadySoldPopup = field("alreadySoldPopup");
  Ref<Button> purchases = field("purchases");

  std::vector<RaffleData> items;
  std::optional<MarketplaceParamData> wish, opened, left;  // to be opened, open, and left just now
  std::optional<MarketplaceParamData> before;              // what is in sight until the next one has come
  Question raffles{this}, details{this}, bought{this};
  Tween polling;
};

}  // namespace features::marketplace
