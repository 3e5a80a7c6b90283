/*
 * Shows the inbox as a scrolling list fetched page by page, together with its rows, the page
 * around it and the counter in the menu. InboxPage marks the list stale on each permitted visit,
 * so its next activation asks from index 0, while a return from a message merely redraws the
 * entries already held. Rows carry a message id, which InboxMainSubPage looks up in its entries to
 * open, mark or remove a message. The index for the next request is shared by Ask and Remove and
 * has to follow removals. When the player changes, entries and pending answers are dropped before
 * the page decides where to go.
 */
#include "features/inbox/InboxPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/data/Localization.h"
#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"
#include "features/inbox/InboxRequests.h"
#include "models/GameData.h"
#include "models/InboxModel.h"
#include "services/theme/Themed.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/LeaveClosedPage.h"

namespace features::inbox {
namespace {

const Component::Known<InboxItemUI> item;
const Component::Known<InboxMainSubPage> list;
const Component::Known<InboxPage> known;
const Component::Known<InboxMenuIcon> icon;
const Component::Known<InboxMenuRule> rule;
const Action::Known readAll("ReadAll", &InboxMainSubPage::ReadAll);

constexpr int pageSize = 20;

}  // namespace

// A moment that can't be read gives the localized "no date" term instead of an empty label.
std::string DateOf(const std::string& moment) {
  auto date = FindTimeSince1970(moment);
  return date ? date->Text("dd.MM.yyyy") : Term("InboxNoDate");
}

// A category that isn't in the table gets the news picture, so a new one from the casino still has
// an icon.
std::string PictureOf(const std::string& category) {
  static const std::map<std::string, std::string, std::less<>> pictures = {
      {"CONTEST", "icons/trophy"},  {"RAFFLE", "icons/ticket"},        {"DRAW", "icons/ticket"},
      {"PROMO", "icons/gift"},      {"MARKETPLACE", "prizes/crystal"}, {"SLOT", "icons/coin"},
      {"REWARD", "icons/gift"},     {"SYSTEM", "messages/news"},       {"GREETING", "messages/balloons"},
      {"EVENT", "icons/star_full"}, {"QUIZ", "messages/quiz"},         {"DIAMOND", "vip/diamond"},
      {"VIP_CLUB", "vip/gold"}};
  auto found = pictures.find(category);
  return found == pictures.end() ? "messages/news" : found->second;
}

// ---- a row

void InboxItemUI::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &InboxItemUI::OnClick); }

void InboxItemUI::OnClick() {
  // The row hands over its id, not its place, because places shift when messages are removed.
  if (auto* home = GetInParents<InboxMainSubPage>()) home->Open(id);
}

void InboxItemUI::Show(const InboxItemData& message) {
  // Every property is set for both cases, since a recycled row still wears the look of the message
  // it showed before.
  id = message.Id;
  bool isDiamond = message.Type == "DIAMOND";
  title->SetText(message.Title);
  text->SetText(message.Description);
  date->SetText(DateOf(message.Time));
  // The diamond picture goes by Type, so such a message has it whatever its Category says.
  icon->SetPictureName(PictureOf(isDiamond ? message.Type : message.Category));
  unread->SetActive(!message.IsOpened);
  pin->SetActive(message.IsPinned);
  border->SetActive(isDiamond);
  read->SetAlpha(message.IsOpened ? 0.5f : 1);  // what was read can still be read
  title->SetStyle(message.IsOpened ? "body" : "title");
  title->Need<Themed>()->SetLook(message.IsOpened ? "quiet" : "text");
}

// ---- the list

void InboxMainSubPage::OnStart() {
  GetModel<InboxModel>()->GetInboxCount.Subscribe(this, [this](int) { ShowReadAll(); });
  // The subscription reports later changes; this call covers the count that is already known.
  ShowReadAll();
}

void InboxMainSubPage::ShowReadAll() {
  if (readAll) readAll->SetActive(GetModel<InboxModel>()->InboxCount() > 0);
}

void InboxMainSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  // The flag is set before anything is asked. If it was set already, the held entries are drawn
  // again, which also brings out what MarkAsRead changed.
  if (std::exchange(isFresh, true)) return messages.Refresh();  // back from a message
  nextIndex = 0;
  messages.Open(list,
                {.ask = [this](const auto& page) { Ask(page); },
                 .show = [](Object& row, const InboxItemData& message) { row.Need<InboxItemUI>()->Show(message); },
                 .id = [](const InboxItemData& message) { return std::to_string(message.Id); },
                 .byHand = InboxController::Config().showLoadNextButton});
}

void InboxMainSubPage::Ask(const PagedList<InboxItemData>::Page& page) {
  // The first page starts at 0 whatever an earlier visit left in nextIndex; later pages continue
  // from it.
  int from = page.number == 1 ? 0 : nextIndex;
  Request request = Quietly(InboxRequests::GetInboxes(from, pageSize));  // the list says it, and asks again
  asking.Ask(request, [this, page](const ReqEvtArgs& answer) {
    if (!page.IsAwaited()) return;  // this page will be asked for again
    // A failed page leaves nextIndex alone, so the repeated request covers the same range.
    if (!answer.IsSuccessResponse()) return page.Failed();
    auto fresh = ReadRecord<InboxItemDataWrapper>(answer.parsedContent);
    // The casino names the last record it sent: after LastRecordIndex 19 the next request starts
    // at 20.
    nextIndex = fresh.LastRecordIndex + 1;
    page.Arrived(std::move(fresh.Messages), fresh.HasNext);
  });
}

void InboxMainSubPage::Open(int id) {
  auto message = std::ranges::find(messages.entries, id, &InboxItemData::Id);
  // The message may have been removed or forgotten since the row was drawn; then the tap does
  // nothing.
  if (message == messages.entries.end()) return;
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->TryActivateSubPage(SubPageId::InboxMassage, *message);
}

void InboxMainSubPage::MarkAsRead(int id) {
  auto message = std::ranges::find(messages.entries, id, &InboxItemData::Id);
  // Only the entry changes here; the row is redrawn when the list is next refreshed.
  if (message != messages.entries.end()) message->IsOpened = true;
}

void InboxMainSubPage::Remove(int id) {
  // An id that isn't held returns here, so nextIndex moves only for a message that was counted in
  // it.
  if (!std::erase_if(messages.entries, [id](const InboxItemData& message) { return message.Id == id; })) return;
  // With 20 messages loaded and one removed, the record that was at 20 is now at 19; asking from
  // 20 would skip it.
  nextIndex = std::max(0, nextIndex - 1);  // what follows moves up
  messages.Refresh();                      // the player may be back here before the casino has answered
  if (!messages.entries.empty()) return;
  // Nothing is left to scroll, so the list starts over: at once if it is visible, otherwise at its
  // next activation.
  Renew();
  if (isActive) Activate({});
}

void InboxMainSubPage::ReadAll() {
  // The rows turn read at once, before the controller is told.
  for (InboxItemData& message : messages.entries) message.IsOpened = true;
  messages.Refresh();
  NeedController<InboxController>()->MarkAllAsRead();
}

// What one player was told is nothing to the next.
void InboxMainSubPage::Forget() {
  // Pending answers go first, or the former player's page could arrive in the emptied list.
  asking.LetGo();
  messages.entries.clear();
  list->Show(0, {});
  Renew();
}

// ---- the page

void InboxPage::OnStart() {
  IPlayer::Changed.Subscribe(this, [this] {
    // The list is cleared even while the page is closed; only an open page also has to lead
    // somewhere.
    main->Forget();
    if (!isActive) return;
    if (IsDemo()) OpenPage(PageId::GameSelector);
    else NeedController<IPageNavigator>()->TryActivateMainSubPage();
  });
}

void InboxPage::Activate(const Param& param) {
  Analytic::Send({"mq_open_inbox_page"});
  auto* inbox = GetController<InboxController>();
  if (!inbox || !inbox->IsOn()) {  // a link can lead here all the same
    disabledCanvas->SetEnabled(true);
    // Leaving is put off until this activation has returned. The base activation is skipped, so no
    // messages are asked for.
    return World::Current().Later([] { IsDemo() ? OpenSignIn() : LeaveClosedPage(); });
  }
  // This must precede the base activation, or a second visit could show the old entries without
  // asking for newer ones.
  main->Renew();
  DefaultPage::Activate(param);
}

// ---- the menu

void InboxMenuIcon::OnStart() {
  auto* inbox = GetModel<InboxModel>();
  inbox->GetInboxCount.Subscribe(this, &InboxMenuIcon::Show);
  Show(inbox->InboxCount());
}

void InboxMenuIcon::Show(int count) {
  SetActive(group, count > 0 && !IsDemo());
  // 99 is written as it is, 100 and more become "99+".
  text->SetText(count >= 100 ? "99+" : std::to_string(count));
}

}  // namespace features::inbox
