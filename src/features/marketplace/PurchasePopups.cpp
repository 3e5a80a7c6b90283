/*
 * Takes a purchase from the choice of a pick-up point to its outcome, and shows what was bought
 * before. ChooseAddressPopup reads the product again before it hands it to the controller with the
 * chosen point. LoadingPurchasePopup is opened by Activate and told the outcome by SetState: a
 * bought product closes it, bought tickets stay in sight for a moment. The other popups keep what
 * their buttons need from Show until a tap. Each popup stands on a PageDialog, which does the
 * showing and hiding.
 */
#include "features/marketplace/PurchasePopups.h"

#include "core/ControllersManager.h"
#include "core/phone/PhoneNumber.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/net/LocalPage.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/popups/ShowPopup.h"
#include "services/text/NumberFormatHelper.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/network/TellRefusal.h"
#include "shell/notifications/MessageTarget.h"
#include "shell/widgets/ButtonStates.h"

namespace features::marketplace {
namespace {

const Component::Known<LoadingPurchasePopup> loading;
const Component::Known<ChooseAddressPopup> address;
const Component::Known<AddressItem> addressItem;
const Component::Known<SuccessPurchasePopup> success;
const Component::Known<AlreadySoldPopup> sold;
const Component::Known<SalePopup> sale;
constexpr float staysFor = 2, warnsFor = 5, turnTime = 0.5f;  // seconds

// "4201, 4202", "4201 – 4225"; of many that don't follow each other only the first.
std::string NumbersText(std::vector<int> numbers) {
  constexpr size_t most = 4;
  std::ranges::sort(numbers);
  size_t count = numbers.size();
  // For distinct sorted numbers: 4201 to 4225 are 25, and 4225 - 4201 = 24 = 25 - 1, so none is
  // missing between. Two numbers are always listed, and the check of the count keeps front and
  // back from an empty list.
  if (count > 2 && numbers.back() - numbers.front() == static_cast<int>(count) - 1)
    return Format("{0} – {1}", numbers.front(), numbers.back());
  std::string text;
  for (size_t i = 0; i < std::min(count, most); ++i) text += (i ? ", " : "") + std::to_string(numbers[i]);
  return count > most ? text + "…" : text;
}

// Where news of the delivery come.
std::string ReadablePhone() {
  return PhoneFormatHelper::GetFormatPhoneNumber(GetModel<ProfileModel>()->ProfileData.PhoneNumber);
}

}  // namespace

// ---- while it is decided

void LoadingPurchasePopup::OnCreate() { button->Clicked.Subscribe(this, &LoadingPurchasePopup::Deactivate); }

// Gives the title first, then the text. The currency changes the title while the purchase runs,
// but the text once it has succeeded or failed; a timeout reads the same for all.
std::pair<const char*, const char*> LoadingPurchasePopup::TermsOf(ItemBackendStatus status, const Price& price) {
  struct Terms {
    const char *inProcess, *success, *fail;
  };
  constexpr Terms crystals{"MarketplaceCrystalWriteOff_01", "MarketplaceCrystalWriteOff_06",
                           "MarketplaceCrystalWriteOff_08"},
      rubies{"MarketplaceCrystalWriteOff_02", "MarketplaceCrystalWriteOff_07", "MarketplaceCrystalWriteOff_09"},
      both{"MarketplaceCrystalWriteOff_11", "MarketplaceCrystalWriteOff_10", "MarketplaceCrystalWriteOff_12"};
  bool isRubies = !price.empty() && price.front().moneyType == Rubies;
  const Terms& terms = isRubies ? rubies : price.size() > 1 ? both : crystals;
  switch (status) {
    case ItemBackendStatus::Success:
      return {"MarketplaceCrystalWriteOff_03", terms.success};
    case ItemBackendStatus::Error:
      return {"MarketplaceCrystalWriteOff_04", terms.fail};
    case ItemBackendStatus::Timeout:
      return {"MarketStillProcessed", "MarketStillProcessedText"};
    default:
      return {terms.inProcess, "MarketplaceCrystalWriteOff_05"};
  }
}

// Until the outcome is known the button is hidden and the dialog can't be closed, so each status
// that ends the wait must come through here to let the player out.
void LoadingPurchasePopup::Say(ItemBackendStatus status) {
  auto [title, text] = TermsOf(status, shown);
  titleText->SetTerm(title);
  descriptionText->SetTerm(text);
  bool isOver = status != ItemBackendStatus::InProgress;
  button->Host()->SetActive(isOver);
  Need<PageDialog>()->SetClosable(isOver);
  for (const auto& [type, gem] : gems) {
    if (auto* motion = gem->Get<TweenAnimation>()) {
      if (isOver) motion->Rewind("turn");
      else motion->Play("turn");
    }
    // Only the gems of currencies in the price show, and none after an error.
    gem->SetActive(FindByType(shown, type) && status != ItemBackendStatus::Error);
  }
}

void LoadingPurchasePopup::Activate(const Price& price) {
  // The timer of an earlier success may still run, and would close the dialog in the middle of
  // this purchase.
  closing.Kill();
  shown = price;
  Need<PageDialog>()->Show();
  Say(ItemBackendStatus::InProgress);
}

// The answer lists tickets from before too, so those in purchase.tickets are taken out: with 5 and
// 9 held, an answer of 5, 9, 12, 13 leaves 12 and 13. The numbers are told only if as many are
// left as were bought.
std::string LoadingPurchasePopup::TicketsOf(const Purchase& purchase, const Json& answer) {
  auto numbers = ReadValue<std::vector<int>>(answer["userTickets"]);
  std::erase_if(numbers, [&](int one) { return Contains(purchase.tickets, one); });
  std::string text = AmountText(purchase.amount) + " " + CountedWord("MarketTicket", static_cast<int>(purchase.amount));
  if (std::ssize(numbers) == purchase.amount) text += Format(Term("MarketTicketNumbers"), NumbersText(numbers));
  if (IsFree(purchase.price)) return text;
  Price paid = purchase.price;
  // The price is for one ticket: three at 50 are told as 150.
  for (ExchangeRate& one : paid) one.amount = one.amount * purchase.amount;
  return Format(Term("MarketBoughtFor"), text, wallet::RatesText(paid));
}

void LoadingPurchasePopup::SetState(ItemBackendStatus status, const Purchase& purchase, const Json& answer) {
  bool isBought = status == ItemBackendStatus::Success;
  if (isBought && purchase.type != ItemType::Raffle) return Deactivate();  // that has its own
  // The outcome is shown even if the dialog was hidden meanwhile.
  if (!Need<PageDialog>()->IsShown()) Need<PageDialog>()->Show();
  shown = purchase.price;  // others may have been bought since
  Say(status);
  closing.Kill();
  if (!isBought) return;
  // Replaces the text that Say has just set, so it has to come after it.
  descriptionText->SetText(TicketsOf(purchase, answer) + "\n" + Term(TermsOf(status, shown).second));
  closing = CallLater(this, staysFor, [this] { Deactivate(); }, TweenClock::Real);
}

// ---- where to

void ChooseAddressPopup::OnCreate() {
  purchaseButton->Clicked.Subscribe(this, &ChooseAddressPopup::OnClickPurchaseButton);
  price.waits = {purchaseButton};
  Need<PageDialog>()->Closed.Subscribe(this, [this] { price.LetGo(); });  // he has changed his mind
}

void ChooseAddressPopup::Show(const ProductDetaileData& shown) {
  // Fill, CheckPrice and the purchase button all read this copy, so it is set before the dialog
  // can show. It also holds the price that the player has read.
  detailedData = shown;
  product->SetText(InLanguage(shown.longTitle, shown.longTitleEng) + ": " +
                   wallet::RatesText(FirstOf(shown.purchaseRates)));
  chosen.reset();
  Fill();
  list->ScrollToTop();
  Need<PageDialog>()->Show();
}

void ChooseAddressPopup::CheckPrice(const ProductDetaileData& fresh) {
  auto* dialog = Get<PageDialog>();
  // IsShown is asked first, because detailedData is empty until Show has run. A price that changed
  // closes the dialog, as its texts still tell the old one.
  if (dialog->IsShown() && FirstOf(fresh.purchaseRates) != FirstOf(detailedData->purchaseRates)) dialog->Hide();
}

// Runs again after each choice, to move the mark and make the button ready. Without a choice the
// button gets the reason why it has to wait.
void ChooseAddressPopup::Fill() {
  const auto& points = detailedData->PickUpPoints;
  ShowReady(purchaseButton, Format(Term("MarketBuyFor"), wallet::RatesText(FirstOf(detailedData->purchaseRates))),
            chosen ? "" : Term("MarketMissingAddress"));
  list->Show(points.size(), [this](Object& row, int index) {
    const PickUpPoint& point = detailedData->PickUpPoints[index];
    // The tap keeps the id of the point and not its index, so it doesn't depend on the place of
    // the row.
    row.Need<AddressItem>()->Set(point, chosen == point.Id, [this, id = point.Id] {
      chosen = id;
      Fill();
    });
  });
  list->ShowNote(points.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
}

// He may have thought for a while: he pays only what he has read here.
void ChooseAddressPopup::OnClickPurchaseButton() {
  if (!chosen) return;
  price.Ask(Quietly(MarketplaceRequests::GetProductID(detailedData->id)), [this](const ReqEvtArgs& answer) {
    // The answer comes later: by then the dialog may be closed, and nothing must be bought.
    if (!Need<PageDialog>()->IsShown() || !chosen) return;
    if (!answer.IsSuccessResponse()) return TellQuietRefusal(answer);
    Need<PageDialog>()->Hide();
    // Both sides go through FirstOf, so one currency split over two entries isn't taken for a new
    // price. If 100 was read and 120 is asked now, a popup tells of it and nothing is bought.
    if (FirstOf(ReadRecord<ProductDetaileData>(answer.parsedContent).purchaseRates) !=
        FirstOf(detailedData->purchaseRates))
      return void(ShowPopup(PopupData::Universal, "Attention", "MarketNewPrice", {"Close"}));
    NeedController<MarketPlaceController>()->BuyProduct(*detailedData, *chosen);
  });
}

void AddressItem::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &AddressItem::OnClick); }

// Splits the address at its first comma: "City, Street 1" gives "City" and "Street 1". Without a
// comma the whole address stands as the city.
void AddressItem::Set(const PickUpPoint& point, bool isChosen, std::function<void()> chooses) {
  choose = std::move(chooses);
  const std::string& address = point.Where();
  size_t comma = address.find(',');
  city->SetText(address.substr(0, comma));
  // npos + 1 wraps to 0, so without this check an address with no comma would show twice.
  street->SetText(comma == address.npos ? "" : Trim(address.substr(comma + 1)));
  warning->SetParameters({address});
  mark->SetActive(isChosen);
  // Fill sets the rows again with each choice. A row whose point and mark are the same stops here,
  // so its warning neither starts anew nor comes back.
  if (std::pair now(point.Id, isChosen); std::exchange(shown, now) == now) return;
  turning.Kill();
  // A turn that was cut short would leave the row narrow.
  Host()->SetScale(1);
  Warn(isChosen);
  if (isChosen) turning = CallLater(this, warnsFor, [this] { Turn(); });
}

void AddressItem::Warn(bool on) {
  warning->Host()->SetActive(on);
  city->Host()->SetActive(!on);
  street->Host()->SetActive(!on);
}

// The row that was chosen turns over to what it said before.
void AddressItem::Turn() {
  // Narrows the row to nothing in 0.25 seconds, changes the texts while it can't be seen, and
  // widens it in another 0.25. Each half is kept in turning, so that Set can stop either.
  turning = ScaleTo(Host(), {0, 1}, turnTime / 2);
  turning.OnComplete([this] {
    Warn(false);
    turning = ScaleTo(Host(), {1, 1}, turnTime / 2);
  });
}

// ---- what became of it

void SuccessPurchasePopup::OnCreate() { nextButton->Clicked.Subscribe(this, &SuccessPurchasePopup::OnClick); }

void SuccessPurchasePopup::OnClick() {
  // Hidden before the event is raised, so that what a listener opens doesn't meet this dialog
  // still open.
  Need<PageDialog>()->Hide();
  NextClicked.Raise();
}

// The point is null for what isn't fetched at a pick-up point; isLink then picks between the two
// other texts. The pointer is read only during the call.
void SuccessPurchasePopup::Show(const std::string& name, const Price& price, const PickUpPoint* point, bool isLink) {
  what->SetText(Format(Term("MarketBoughtFor"), name, wallet::RatesText(price)));
  text->SetText(point ? Format(Term("MarketBoughtPhysical"), point->Where(), ReadablePhone())
                      : Term(isLink ? "MarketBoughtDigital" : "MarketBoughtElsewhere"));
  Need<PageDialog>()->Show();
}

void AlreadySoldPopup::OnCreate() { buttonNext->Clicked.Subscribe(this, &AlreadySoldPopup::OnClickButton); }

void AlreadySoldPopup::Show(const ShortNextMarketplace& next) {
  // Kept for the tap, which passes it on as the item to open next.
  id = next.ID;
  prizeText->SetText(InLanguage(next.PrizeShortTitle, next.PrizeShortTitleEng));
  icon->Show(next.PrizeImage);
  Need<PageDialog>()->Show();
}

void AlreadySoldPopup::OnClickButton() {
  Need<PageDialog>()->Hide();
  NextRaffleClicked.Raise(id);
}

// ---- a purchase

void SalePopup::OnCreate() {
  yandexButton->Clicked.Subscribe(this, &SalePopup::OnClickYandexButton);
  googleButton->Clicked.Subscribe(this, &SalePopup::OnClickGoogleButton);
  link->Clicked.Subscribe(this, &SalePopup::OnClickLink);
}

// Reads pickUpPoint unchecked: Show leaves this button active only if there is a point with an
// ending for the link. The same holds for the next one.
void SalePopup::OnClickYandexButton() { OpenWebPage(prefixYandex + data->pickUpPoint->MapYandex); }
void SalePopup::OnClickGoogleButton() { OpenWebPage(prefixGoogle + data->pickUpPoint->MapGoogle); }
void SalePopup::OnClickLink() { OpenPrivately(data->link); }

void SalePopup::Show(const HistoryProduct& product) {
  data = product;
  name->SetText(InLanguage(product.ProductName, product.ProductNameEng));
  // The link button needs all three: a digital product, a delivery that is no longer under way,
  // and a link that isn't empty.
  bool isDigital = product.productType == ProductType::DIGITAL,
       isHere = isDigital && product.Status != StatusHistory::IN_DELIVERY && !product.link.empty();
  link->Host()->SetActive(isHere);
  const PickUpPoint* point = product.pickUpPoint ? &*product.pickUpPoint : nullptr;
  yandexButton->Host()->SetActive(point && !point->MapYandex.empty());
  googleButton->Host()->SetActive(point && !point->MapGoogle.empty());
  map->Host()->SetActive(point != nullptr);
  if (!point) {
    // Relies on the order of StatusHistory: None, IN_DELIVERY and READY_FOR_PICK_UP mean that the
    // link is still to come, while RECEIVED and OVERDUE show their own term.
    bool comes = isDigital && product.Status <= StatusHistory::READY_FOR_PICK_UP;
    text->SetTerm(isHere ? "MarketLinkReady" : comes ? "MarketLinkLater" : StatusTerm(product.Status));
  } else {
    std::string news = Term(StatusTerm(product.Status));
    // Two states replace the plain term: under way names the phone that gets the news, ready names
    // the last day of storage. Ready without such a day keeps its term.
    if (product.Status == StatusHistory::IN_DELIVERY) news = Format(Term("MarketWillWrite"), ReadablePhone());
    if (product.Status == StatusHistory::READY_FOR_PICK_UP && product.StorageEndDate)
      news = Format(Term("MarketKeptUntil"), product.StorageEndDate->Text("dd/MM/yyyy"));
    text->SetText(point->Where() + "\n" + point->When() + "\n" + news);
    auto* theme = GetController<ColorThemeManager>();
    // Without a theme manager the bright map is taken, and Map stands in where the one for the
    // theme is empty.
    const std::string& own = theme && theme->IsNightTheme() ? point->MapDark : point->MapBright;
    map->Show(own.empty() ? point->Map : own);
  }
  Need<PageDialog>()->Show();
}

}  // namespace features::marketplace
