#include "features/marketplace/MarketPlaceIndividualProductPage.h"

#include "api/BalanceSync.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/Settling.h"
#include "features/marketplace/MarketPlaceGamePage.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/TellRefusal.h"
#include "shell/popups/ReadyPopups.h"

namespace features::marketplace {
namespace {

const Component::Known<MarketPlaceIndividualProductPage> known;
const Component::Known<ImageUISwiper> swiper;
const Component::Known<MySaleItem> saleItem;
using enum TypeStatusProductItem;
constexpr float tallerPortrait = 124;  // SaleRow.json

// The only place with its street; of several the towns.
std::string PlacesOf(const std::vector<PickUpPoint>& points) {
  if (points.size() == 1) return points.front().Where();
  std::vector<std::string> towns;
  for (const PickUpPoint& point : points) AddUnique(towns, point.Where().substr(0, point.Where().find(',')));
  return Join(towns, ", ");
}

}  // namespace

// ---- pictures

void ImageUISwiper::SetImageSwiper(const std::vector<std::string>& images, bool isSoldOut) {
  if (std::exchange(shown, images) != images || pictures.empty()) {
    for (const auto& old : std::exchange(pictures, {}))
      if (old) old->Host()->Parent()->Destroy();
    for (size_t i = 0; i < std::max<size_t>(1, images.size()); ++i) {
      pictures.emplace_back(picture.Build<RemotePicture>(panels));
      if (i < images.size()) pictures.back()->Show(images[i]);
    }
    carousel->Init();
  }
  for (const auto& one : pictures) one->SetGrey(isSoldOut);
}

// ---- what was bought

void MySaleItem::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &MySaleItem::OnClick); }

void MySaleItem::OnClick() {
  if (auto* page = GetInParents<MarketPlaceIndividualProductPage>(); page && data) page->ShowPurchase(*data);
}

float MySaleItem::GetValueProgressBar(const HistoryProduct& product) {
  if (product.Status == StatusHistory::IN_DELIVERY) return 0.3f;
  if (product.Status == StatusHistory::READY_FOR_PICK_UP)
    return product.productType == ProductType::PHYSICAL ? 0.6f : 0.3f;
  return product.Status == StatusHistory::RECEIVED ? 1 : 0;
}

void MySaleItem::Set(const HistoryProduct& product) {
  data = product;
  icon->Show(product.IconPrize);
  name->SetText(Replace(InLanguage(product.ProductName, product.ProductNameEng), "<br>", " "));
  info->SetTerm("MarketSaleInfo");
  info->SetParameters({product.Quantity, product.PurchaseDate.Text("dd/MM/yyyy")});
  const bool isKept = product.Status == StatusHistory::READY_FOR_PICK_UP && product.StorageEndDate;
  status->SetTerm(isKept ? "MarketKeptUntil" : StatusTerm(product.Status));
  if (isKept) status->SetParameters({product.StorageEndDate->Text("dd/MM/yyyy")});
  bool isThere = product.pickUpPoint &&
                 (product.Status == StatusHistory::IN_DELIVERY || product.Status == StatusHistory::READY_FOR_PICK_UP);
  where->Host()->SetActive(isThere);
  if (isThere) where->SetText(product.pickUpPoint->Where());
  progress->SetFill(GetValueProgressBar(product));
}

// ---- the product

void MarketPlaceIndividualProductPage::OnStart() {
  for (int i = 0; i < static_cast<int>(tabs.size()); ++i) {
    tabs[i]->Init(i, true);
    tabs[i]->Click.Subscribe(this, &MarketPlaceIndividualProductPage::SelectTab);
  }
  timer->InitTimer(3);
  timer->TimerCompleted.Subscribe(this, &MarketPlaceIndividualProductPage::OnTimerComplete);
  buyProduct->Clicked.Subscribe(this, &MarketPlaceIndividualProductPage::OnClickBuy);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, [this] {
    if (data) ShowBalance(FirstOf(data->purchaseRates));
  });
  historyList->WantsRetry.Subscribe(this, &MarketPlaceIndividualProductPage::GetHistory);
  price.waits = {buyProduct};
  successPurchasePopup->NextClicked.Subscribe(this, [this] { SelectTab(1); });
  Display::Shared().Changed.Subscribe(this, &MarketPlaceIndividualProductPage::ShowHistory);
  IPlayer::Changed.Subscribe(this, [this] {
    bought.clear();
    ShowHistory();
  });
}

void MarketPlaceIndividualProductPage::SelectTab(int tab) {
  if (!data) tab = 1;
  currentTab = tab;
  for (size_t i = 0; i < tabs.size(); ++i) tabs[i]->Select(static_cast<int>(i) == tab);
  product->SetEnabled(tab == 0);
  history->SetEnabled(tab == 1);
  if (tab == 1) GetHistory();
}

void MarketPlaceIndividualProductPage::Leave() {
  timer->KillTimer();
  question.LetGo();
  price.LetGo();
}

TypeStatusProductItem MarketPlaceIndividualProductPage::GetStatus(const ProductDetaileData& product) {
  if (product.purchaseStartDate > ServerNowLocal()) return BeforeProductSale;
  if (product.remainAvailableQuantity == 0 && product.countPurchased > 0) return AlreadyBought;
  return product.IsSoldOut() ? SalesEnded : StillExists;
}

void MarketPlaceIndividualProductPage::ShowPurchasesAlone() {
  Leave();
  data.reset();
  tabs.front()->Host()->SetActive(false);
  badge->SetActive(false);
  SelectTab(1);
}

void MarketPlaceIndividualProductPage::Set(const ProductDetaileData& shown, bool isAnother) {
  data = shown;
  tabs.front()->Host()->SetActive(true);
  chooseAddressPopup->CheckPrice(shown);
  nameProductText->SetText(InLanguage(shown.longTitle, shown.longTitleEng));
  badge->SetActive(shown.countReadyForPickUp > 0);
  badge->NeedBelow<Text>(Inactive::Include)->SetText(std::to_string(shown.countReadyForPickUp));
  imageUISwiper->SetImageSwiper(shown.images, GetStatus(shown) == SalesEnded);
  if (isAnother) SelectTab(0);
  ShowStatus();
}

void MarketPlaceIndividualProductPage::ShowStatus() {
  TypeStatusProductItem state = GetStatus(*data);
  Price price = FirstOf(data->purchaseRates);
  bool isLater = state == BeforeProductSale;
  quantityText->Host()->SetActive(state != SalesEnded);
  quantityText->SetTerm(state == StillExists ? "MarketCanBuy" : "MarketOnOffer");
  quantityText->SetParameters({data->totalQuantity, data->remainAvailableQuantity});
  std::string how = data->type == ProductType::None ? "" : "MarketHow_" + NameOf(data->type);
  statusText->SetTerm(state == StillExists ? how : "MarketProduct" + NameOf(state));
  if (state == StillExists) statusText->SetParameters({PlacesOf(data->PickUpPoints)});
  else statusText->SetParameters({data->countPurchased});
  priceItem->Set(price);
  bool isBought = state == AlreadyBought;  // the button leads to it
  buyProduct->Host()->SetActive(isBought || (state == StillExists && !price.empty()));
  buyProduct->NeedBelow<Text>(Inactive::Include)
      ->SetText(isBought ? Term("MarketTabHistory") : Format(Term("MarketBuyFor"), wallet::RatesText(price)));
  if (std::exchange(offered, price) != price) buyProduct->Need<Settling>()->Restart();  // a tap now meant the old one
  ShowBalance(price);
  timer->SetActive(isLater);
  if (isLater) timer->SetDigitalTimer(data->purchaseStartDate);
  else timer->KillTimer();
}

// What the player has of the currencies in the price, and what would be left.
void MarketPlaceIndividualProductPage::ShowBalance(const Price& price) {
  const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
  Price has = price, left = price;
  bool isEnough = true;
  for (size_t i = 0; i < price.size(); ++i) {
    has[i].amount = money ? money->GetAmountByType(price[i].moneyType) : Decimal();
    left[i].amount = has[i].amount - price[i].amount;
    isEnough &= left[i].amount >= 0;
  }
  balanceText->Host()->SetActive(!price.empty());
  balanceText->SetTerm(isEnough && GetStatus(*data) == StillExists ? "MarketStays" : "MarketPurse");
  balanceText->SetParameters({wallet::RatesText(has), wallet::RatesText(left)});
}

void MarketPlaceIndividualProductPage::OnTimerComplete() {
  if (auto* page = GetInParents<MarketPlaceGamePage>()) page->Refresh();
}

// ---- buying

// The price may have changed while the page stood open: he pays only what he has read on the button.
void MarketPlaceIndividualProductPage::OnClickBuy() {
  if (GetStatus(*data) == AlreadyBought) return SelectTab(1);
  if (auto* page = GetInParents<MarketPlaceGamePage>(); page && !page->MayBuy()) return;
  price.Ask(Quietly(MarketplaceRequests::GetProductID(data->id)),
            [this, read = FirstOf(data->purchaseRates)](const ReqEvtArgs& answer) { OnPrice(answer, read); });
}

// Meanwhile the page may have renewed itself.
void MarketPlaceIndividualProductPage::OnPrice(const ReqEvtArgs& answer, const Price& read) {
  if (!answer.IsSuccessResponse()) return TellQuietRefusal(answer);
  Set(ReadRecord<ProductDetaileData>(answer.parsedContent), false);
  if (FirstOf(data->purchaseRates) != read)
    return void(ShowPopup(PopupData::Universal, "Attention", "MarketNewPrice", {"Close"}));
  if (GetStatus(*data) == StillExists) Buy();  // else the page says by now that it is sold out
}

// If he has too little, the casino is asked first: he may have earned more on another device.
void MarketPlaceIndividualProductPage::Buy() {
  const Price read = FirstOf(data->purchaseRates);
  auto missing = [read] {
    const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
    for (const ExchangeRate& one : read)
      if ((money ? money->GetAmountByType(one.moneyType) : Decimal()) < one.amount) return one.moneyType;
    return MetaCurrency::None;
  };
  auto order = [this] {
    if (data->type == ProductType::DIGITAL) return NeedController<MarketPlaceController>()->BuyProduct(*data);
    chooseAddressPopup->Show(*data);
  };
  if (missing() == MetaCurrency::None) return order();
  buyProduct->SetLoading(true);
  SyncBalance(WhileAlive(this, [=, this, id = data->id, player = CurrentPlayer()] {
    buyProduct->SetLoading(false);
    if (!Host()->IsShown() || !data || data->id != id || player != CurrentPlayer()) return;
    if (FirstOf(data->purchaseRates) != read)
      return void(ShowPopup(PopupData::Universal, "Attention", "MarketNewPrice", {"Close"}));
    if (const MetaCurrency lacking = missing(); lacking != MetaCurrency::None) ShowNotEnoughPopup(lacking);
    else order();
  }));
}

void MarketPlaceIndividualProductPage::ShowBought(const Purchase& purchase) {
  const PickUpPoint* point = nullptr;
  if (data && data->id == purchase.id)
    for (const PickUpPoint& one : data->PickUpPoints)
      if (one.Id == purchase.pickUpPoint) point = &one;
  std::string name = data ? InLanguage(data->longTitle, data->longTitleEng) : "";
  successPurchasePopup->Show(name, purchase.price, point, purchase.pickUpPoint < 0);
}

void MarketPlaceIndividualProductPage::GetHistory() {
  using Note = RecycledList::Note;
  if (!historyList->Count()) historyList->ShowNote(Note::Loading);
  Request request = Quietly(MarketplaceRequests::GetHistoryMarketplace());  // the list says itself that it failed
  question.Ask(request, [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return historyList->ShowNote(Note::Failed);
    bought = ReadValue<std::vector<HistoryProduct>>(answer.parsedContent["items"]);
    ShowHistory();
    historyList->ShowNote(bought.empty() ? Note::Empty : Note::None);
  });
}

void MarketPlaceIndividualProductPage::ShowHistory() {
  auto fill = [this](Object& row, int index) { row.Need<MySaleItem>()->Set(bought[index]); };
  historyList->Show(bought.size(), fill,
                    std::vector<float>(bought.size(), Display::Shared().IsPortrait() ? tallerPortrait : 0));
}

}  // namespace features::marketplace
