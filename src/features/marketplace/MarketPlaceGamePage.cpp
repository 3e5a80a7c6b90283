/*
 * Runs the marketplace's page: loads the list, opens one item at a time, keeps it fresh and tells
 * how purchases ended. An item goes from `Open` through `Ask` to `Show`, which sets the next poll
 * and hands the answer to the controller's `Settle`; that may raise `Ended`, which refreshes the
 * item again. `opened` is the item on show or being asked for, `before` the one to fall back on if
 * that fails, `left` the one to scroll to when the list returns, and `wish` what a link asked for,
 * used up by the next answer of the list.
 */
#include "features/marketplace/MarketPlaceGamePage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Text.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "features/marketplace/SmallRaffleView.h"
#include "features/vip/VipDoor.h"
#include "services/audio/AudioManager.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/PageParameter.h"
#include "shell/popups/ReadyPopups.h"

namespace features::marketplace {
namespace {

const Component::Known<MarketPlaceGamePage> known;
using Note = RecycledList::Note;

void TellClosed(const RaffleData& item) {
  const VipStatus needed = ShownStatus(item.vipStatuses);
  if (needed == VipStatus::None) ShowPopup(PopupData::Universal, "MarketClosed", "MarketClosedText", {"Close"});
  else ShowVipPopup(needed);
}

MarketPlaceController& Market() { return *Ref(GetController<MarketPlaceController>()); }

}  // namespace

void MarketPlaceGamePage::OnStart() {
  list->WantsRetry.Subscribe(this, &MarketPlaceGamePage::GetRaffles);
  itemPage->Deactivated.Subscribe(this, &MarketPlaceGamePage::OnItemLeft);
  // `left` is set when an item's page has closed, so this reports a return to the list. The first
  // opening has no `left` and is reported by `Activate`.
  rafflesPage->Activated.Subscribe(this, [this] {
    if (left) Analytic::Send({"mq_marketplace_open_marketplace"});
    GetRaffles();
  });
  Market().Started.Subscribe(this,
                             [this](const Purchase& purchase) { loadingPurchasePopup->Activate(purchase.price); });
  Market().Ended.Subscribe(this, &MarketPlaceGamePage::OnPurchaseEnded);
  purchases->Clicked.Subscribe(this, &MarketPlaceGamePage::ShowPurchases);
  alreadySoldPopup->NextRaffleClicked.Subscribe(this, [this](long long id) { Open(ItemType::Raffle, id); });
  IPlayer::Changed.Subscribe(this, &MarketPlaceGamePage::Forget);
}

// Takes the page back to its empty state when the player changes. `items` and the rows go
// together, as a row reads `items` by its index. `opened` is emptied before the sub page changes,
// so `OnItemLeft` finds nothing to put into `left` and the next player's list doesn't scroll to
// this one's item.
void MarketPlaceGamePage::Forget() {
  items.clear();
  list->Show(0, {});
  ShowWayToPurchases(false);
  bought.LetGo();
  opened.reset();
  before.reset();
  left.reset();
  wish.reset();
  loadingPurchasePopup->Deactivate();  // nobody tells the next player how it ended
  if (!isActive) return;
  if (IsDemo()) OpenPage(PageId::GameSelector);
  else NeedController<IPageNavigator>()->TryActivateMainSubPage();  // which asks anew
}

// ---- coming and going

void MarketPlaceGamePage::Activate(const Param& param) {
  if (IsDemo()) return OpenSignIn();
  // Has to come before the list is shown: that asks for the items, and their answer looks for the
  // wish.
  wish = TryParseMarketplaceParam(param);
  DefaultPage::Activate(param);  // which shows the list
  // Showing the list asks by itself through `Activated`. This is for when it didn't, and spares a
  // second request when it did.
  if (!raffles.IsUnderway()) GetRaffles();
  footerMetaMoney->SetPriceImages();
  PlaySound("Quorvel_Marketplace");
  Analytic::Send({"mq_marketplace_open_marketplace"});
}

void MarketPlaceGamePage::Deactivate() {
  DefaultPage::Deactivate();
  raffles.LetGo();
  wish.reset();
  // After the base class has closed its pages, as `OnItemLeft` may just have filled it.
  left.reset();
}

// A record names the item by "id" and "type", or by its third and its second value.
std::optional<MarketplaceParamData> MarketPlaceGamePage::TryParseMarketplaceParam(const Param& param) {
  if (param.Empty()) return std::nullopt;
  if (const auto* item = param.Find<MarketplaceParamData>()) return *item;
  const Json record = PageParameter(param).record;
  const auto& entries = record.Entries();
  // A name wins over a place, and a missing place gives an empty text, which is refused below.
  // Values "x", "raffle", "17" under unknown names give id 17 and type "RAFFLE"; with only two
  // values there is no id.
  auto value = [&](const char* key, size_t place) {
    const Json* named = record.FindAnyCase(key);
    return named ? named->Text() : place < entries.size() ? entries[place].second.Text() : "";
  };
  std::string id = value("id", 2), type = value("type", 1);
  auto number = ParseWhole(id);
  if (type.empty() || !number) {
    MQLogger::LogError("Marketplace param names no item: " + record.Write());
    return std::nullopt;
  }
  return MarketplaceParamData{*number, GetItemType(Upper(type))};
}

// ---- the list

void MarketPlaceGamePage::GetRaffles() {
  // Only an empty list says that it loads; rows already there stay in sight while they are asked
  // for anew.
  if (!list->Count()) list->ShowNote(Note::Loading);
  Request request = Quietly(MarketplaceRequests::GetRaffles());  // the list says itself that it failed
  raffles.Ask(request, [this](const ReqEvtArgs& answer) { OnLoadRaffles(answer); });
}

void MarketPlaceGamePage::OnLoadRaffles(const ReqEvtArgs& answer) {
  Market().Arrived();
  if (!answer.IsSuccessResponse()) {
    // A later retry then just shows the list, and doesn't suddenly open an item.
    wish.reset();
    return list->ShowNote(Note::Failed);
  }
  items = ReadValue<std::vector<RaffleData>>(answer.parsedContent["items"]);
  // Before the rows are counted: row 3 shows `items[3]`, so nothing may be taken out afterwards.
  std::erase_if(items, &RaffleData::IsHidden);
  // Read before `Show`, which changes the count.
  bool isFirst = !list->Count();
  list->Show(items.size(), [this](Object& row, int index) { row.Need<SmallRaffleView>()->Set(items[index]); });
  list->ShowNote(items.empty() ? Note::Empty : Note::None);
  OfferPurchases();
  // Any other reload leaves the list where the player has scrolled it.
  if (isFirst || left) ScrollTo(std::exchange(left, {}));
  auto wanted = std::exchange(wish, {});
  if (!wanted) return;
  if (wanted->ShowsPurchases) return Open(wanted->Type, wanted->Id, true);  // also if nobody can buy it any more
  for (const RaffleData& item : items)
    if (item.id == wanted->Id && item.itemType == wanted->Type) return OnClickRaffle(item);
  MQLogger::LogError("ID doesn't exist");
}

// To the item that was left, else to the first that isn't over.
void MarketPlaceGamePage::ScrollTo(const std::optional<MarketplaceParamData>& item) {
  auto found = std::ranges::find_if(items, [&](const RaffleData& one) {
    return item ? one.id == item->Id && one.itemType == item->Type : !one.finished;
  });
  // An item that is no longer listed moves nothing.
  if (found != items.end()) list->ScrollTo(static_cast<int>(found - items.begin()));
}

// ---- an item

void MarketPlaceGamePage::OnClickRaffle(const RaffleData& item) {
  bool isRaffle = item.itemType == ItemType::Raffle;
  Analytic::Send({isRaffle ? "mq_marketplace_open_raffle_id" : "mq_marketplace_open_product_id",
                  {{{isRaffle ? "ID_RAffle" : "ID_Product", item.id}}}});
  if (!item.IsOpen()) return TellClosed(item);
  Open(item.itemType, item.id);
}

// Tells the player itself why not, so a caller only has to stop on false. An item that isn't in
// the list, such as one opened from his purchases, isn't held back here.
bool MarketPlaceGamePage::MayBuy() {
  auto same = std::ranges::find_if(
      items, [this](const RaffleData& one) { return opened && one.id == opened->Id && one.itemType == opened->Type; });
  if (same == items.end() || same->IsForSale()) return true;
  TellClosed(*same);
  return false;
}

void MarketPlaceGamePage::Open(ItemType type, long long id, bool showsPurchases) {
  // From raffle 5 to raffle 9, `before` is 5: if 9 can't be loaded, 5 is the open one again.
  // Coming from the list there is nothing to go back to.
  if (itemPage->IsActive() && opened) before = opened;
  opened = {id, type, showsPurchases};
  Ask(false);
}

void MarketPlaceGamePage::Refresh() {
  if (opened && itemPage->IsActive()) Ask(true);
}

// `isFresh` means that the item is on show already: no overlay, no word about a failure, just
// another try later. `opened` must be set.
void MarketPlaceGamePage::Ask(bool isFresh) {
  // One timer at most: the answer to this request sets the next one.
  polling.Kill();
  Request request = opened->Type == ItemType::Product ? MarketplaceRequests::GetProductID(opened->Id)
                                                      : MarketplaceRequests::GetRafflesID(opened->Id);
  // Kept for the answer, as `opened` may be another item by the time the refusal is told.
  const bool isQuiet = request->isQuiet = isFresh || opened->ShowsPurchases;
  details.waits.clear();
  if (!isFresh) details.waits.push_back(overlay);
  details.Ask(request, [this, isFresh, isQuiet](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) return Show(answer.parsedContent, isFresh);
    if (isFresh) return void(polling = CallLater(this, 10, [this] { Refresh(); }, TweenClock::Real));
    // Only a decided refusal leads to the purchases; when the casino is in trouble it is told like
    // other failures.
    if (opened->ShowsPurchases && answer.IsDecided()) return ShowPurchases();  // it knows nothing more of the product
    opened = std::exchange(before, {});                                        // which still stands there, and goes on
    Refresh();
    isQuiet ? TellQuietRefusal(answer) : TellRefusal(answer);
  });
}

// Each product's page lists what he has bought or won. Who looks for that needn't guess so: the list leads there, too.
void MarketPlaceGamePage::OfferPurchases() {
  // If this fails the button stays as it was.
  bought.Ask(Quietly(MarketplaceRequests::GetHistoryMarketplace()), [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) ShowWayToPurchases(answer.parsedContent["items"].Size() > 0);
  });
}

void MarketPlaceGamePage::ShowWayToPurchases(bool on) {
  constexpr float foot = 96;  // below the list
  Object* goods = list->Host();
  purchases->Host()->SetActive(on);
  // Lifts the list's lower edge by 96 to make room for the button, and lets it down to 0 without
  // it.
  goods->SetOffsets({goods->OffsetMin().x, on ? foot : 0}, goods->OffsetMax());
}

void MarketPlaceGamePage::ShowPurchases() {
  // With no open item `Refresh` does nothing, so a poll still due can't replace the purchases with
  // a product.
  opened.reset();
  before.reset();
  rules->SetRules(RuleType::None);
  marketPlaceIndividualPage->SetActive(false);
  individualProductPage->SetActive(true);
  individualProductPage->ShowPurchasesAlone();
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(SubPageId::FeatureVariant);
}

void MarketPlaceGamePage::Show(const Json& answer, bool isFresh) {
  before.reset();
  bool isProduct = opened->Type == ItemType::Product;
  // Zero or less means no polling.
  int interval = std::max(0, ReadValue<int>(answer["pollingInterval"]));
  marketPlaceIndividualPage->SetActive(!isProduct);
  individualProductPage->SetActive(isProduct);
  if (isProduct) {
    auto product = ReadRecord<ProductDetaileData>(answer);
    rules->SetRules(product.type == ProductType::DIGITAL ? RuleType::ProductDigital : RuleType::ProductPhysical);
    individualProductPage->Set(product, !isFresh);
    // Used once, or each refresh would take him back to his purchases from whatever he looks at by
    // then.
    if (std::exchange(opened->ShowsPurchases, false)) individualProductPage->ShowPurchases();
  } else {
    auto raffle = ReadRecord<RaffleDetaileData>(answer);
    bool isDrawing = MarketPlaceIndividualPage::GetTypePage(raffle) == PartOfIndividualPageType::RafflePlayingNow;
    if (!isDrawing) interval = 0;  // until then its countdown says when to ask
    rules->SetRules(RuleType::Raffle);
    marketPlaceIndividualPage->SetPage(raffle, !isFresh);
  }
  if (interval) polling = CallLater(this, static_cast<float>(interval), [this] { Refresh(); }, TweenClock::Real);
  auto* navigator = GetController<IPageNavigator>();
  if (navigator && !itemPage->IsActive()) navigator->TryActivateSubPage(SubPageId::FeatureVariant);
  // Last, because it may raise `Ended` at once, and `OnPurchaseEnded` then refreshes the item,
  // which replaces the timer set above. Changing the sub page may have emptied `opened`, hence the
  // check.
  if (opened) Market().Settle(opened->Type, opened->Id, answer);
}

void MarketPlaceGamePage::OnItemLeft() {
  polling.Kill();
  // A late answer would read `opened`, which is emptied below.
  details.LetGo();
  before.reset();
  marketPlaceIndividualPage->Leave();
  individualProductPage->Leave();
  if (opened) left = std::exchange(opened, {});
}

// Told on whatever page the player is by now. The open item is refreshed, as it shows what the player has.
void MarketPlaceGamePage::OnPurchaseEnded(const Purchase& purchase, ItemBackendStatus status, const Json& answer) {
  // The controller has told the refusal just before raising the event, so a second popup here
  // would repeat it.
  if (purchase.refusal) {
    loadingPurchasePopup->Deactivate();
    return Refresh();
  }
  bool isBought = status == ItemBackendStatus::Success && purchase.type == ItemType::Product;
  // Type and id together name an item; a raffle and a product could share a number.
  bool isInSight = itemPage->IsActive() && opened && opened->Type == purchase.type && opened->Id == purchase.id;
  // The page's own popup serves only while the page is open, and for a bought product only while
  // that product is on show. Otherwise a general popup tells it.
  if (!isActive || (isBought && !isInSight)) {
    loadingPurchasePopup->Deactivate();
    if (isBought) {
      // Looks at `isActive` when the button is pressed, not when the popup appears: he may have
      // come or gone in between.
      auto lead = [this, id = purchase.id] {
        if (isActive) Open(ItemType::Product, id, true);
        else OpenPage(PageId::Marketplace, MarketplaceParamData{id, ItemType::Product, true});
      };
      return void(ShowPopup(PopupData::Universal, "MarketBoughtTitle", "MarketBoughtElsewhere",
                            {"MarketTabHistory", lead}, PopupButton{"Close"}));
    }
    auto [title, text] = LoadingPurchasePopup::TermsOf(status, purchase.price);
    return void(ShowPopup(PopupData::Universal, title, text, {"Close"}));
  }
  auto next = ReadRecord<ShortNextMarketplace>(answer["nearestRaffle"]);
  // The refusal names another raffle, so he is offered that one; `NextRaffleClicked` opens it.
  if (status == ItemBackendStatus::Error && next.ID) {
    loadingPurchasePopup->Deactivate();
    alreadySoldPopup->Show(next);
  } else {
    loadingPurchasePopup->SetState(status, purchase, answer);
  }
  // A bought product that isn't in sight has returned above, so the page shown here is the right
  // one.
  if (isBought) individualProductPage->ShowBought(purchase);
  Refresh();
}

}  // namespace features::marketplace
