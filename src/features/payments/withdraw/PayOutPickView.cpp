/*
 * Draws the player's cards or wallets as rows and keeps the id of the picked one. A tap on a row
 * comes back as an event with that row's id; the view changes its state and then calls Show, which
 * sets up rows and buttons anew from that state. Going on, attaching and deleting are only raised
 * as events. The list itself changes through UpdateItems alone, so a deleted entry stays visible
 * until a new list arrives.
 */
#include "features/payments/withdraw/PayOutPickView.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/payments/widgets/SelectedSum.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "shell/widgets/ButtonStates.h"

namespace features::payments {
namespace {

const Component::Known<PayOutItemElement> element;
const Component::Known<PayOutPickView> known;

}  // namespace

void PayOutItemElement::OnCreate() {
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &PayOutItemElement::OnTap);
  deleteButton->Clicked.Subscribe(this, &PayOutItemElement::OnDelete);
}

void PayOutItemElement::Init(const PayOutItem& item, bool isPicked, bool canDelete) {
  id = item.id;
  title->SetText(item.title);
  image->SetPictureName(item.picture);
  frame->SetActive(isPicked);
  deleteButton->Host()->SetActive(canDelete);
}

void PayOutPickView::OnCreate() {
  PayOutMethodBase::OnCreate();
  nextButton->Clicked.Subscribe(this, &PayOutPickView::OnNext);
  if (deleteModeBtn) deleteModeBtn->Clicked.Subscribe(this, &PayOutPickView::ToggleDeleteMode);
  if (attachBtn) attachBtn->Clicked.Subscribe(this, &PayOutPickView::OnAttach);
}

void PayOutPickView::Activate(const Param& param) {
  PayOutMethodBase::Activate(param);
  // Deactivate has cleared the pick, so the same list is passed in again to choose a default. It
  // goes in as a copy, which keeps the move inside from emptying it.
  UpdateItems(items);
}

void PayOutPickView::Deactivate() {
  PayOutMethodBase::Deactivate();
  isDeleteMode = false;
  picked.clear();
}

void PayOutPickView::UpdateItems(std::vector<PayOutItem> changed) {
  items = std::move(changed);
  // A pick survives only if its id is still in the new list. With "b" picked and a new list of "a"
  // and "c", the pick becomes "a" if picksFirst is set, otherwise empty.
  if (std::ranges::find(items, picked, &PayOutItem::id) == items.end())
    picked = picksFirst && !items.empty() ? items.front().id : "";
  Show();
}

void PayOutPickView::Show() {
  list->Show(items.size(), [this](Object& row, int index) {
    const PayOutItem& item = items[index];
    auto* one = row.Get<PayOutItemElement>();
    // Without a button for delete mode, each row shows its delete button all the time.
    one->Init(item, item.id == picked, !deleteModeBtn || isDeleteMode);
    one->ItemSelected.Subscribe(this, &PayOutPickView::Pick);
    one->DeleteClicked.Subscribe(this, &PayOutPickView::OnDelete);
  });
  if (methodData) ShowReady(nextButton, WithdrawText(*methodData), picked.empty() ? Term(missing) : "");
  nextButton->Host()->SetActive(!isDeleteMode);
  if (attachBtn) attachBtn->Host()->SetActive(!isDeleteMode);
  if (deleteModeBtn)
    deleteModeBtn->NeedBelow<Text>(Inactive::Include)->SetTerm(isDeleteMode ? "Cancel" : "PayOutDeleteMode");
  if (!countText) return;
  countText->SetTerm(countTerm);
  countText->SetParameters({items.size()});
}

void PayOutPickView::ShowAttachAmount(const Decimal& amount) {
  if (attachBtn) attachBtn->NeedBelow<Text>(Inactive::Include)->SetParameters({MoneyText(amount)});
}

void PayOutPickView::Pick(const std::string& id) {
  if (isDeleteMode) return;
  picked = id;
  Show();
}

void PayOutPickView::ToggleDeleteMode() {
  isDeleteMode = !isDeleteMode;
  // Cleared both on entering and on leaving, so afterwards nothing is picked, even with
  // picksFirst, until a tap or the next UpdateItems.
  picked.clear();
  Show();
}

// This deletes the card or wallet whose button was tapped. The one that is picked stays picked.
void PayOutPickView::OnDelete(const std::string& id) {
  auto item = std::ranges::find(items, id, &PayOutItem::id);
  if (item == items.end()) return;
  IPopup* popup = ShowPopup(PopupData::Universal, "PayOutPage_Info_PopUp_21", deleteQuestion.c_str(),
                            {"PayOutPage_Info_PopUp_22", WhileAlive(this, [this, id] { Delete.Raise(id); })},
                            PopupButton{"Cancel"});
  // Non-breaking spaces keep the title from being split across two lines.
  if (popup) popup->UpdateMainText(Format(Term(deleteQuestion), Replace(item->title, " ", "\u00A0")));
}

}  // namespace features::payments
