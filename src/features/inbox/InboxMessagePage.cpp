/*
 * Shows one message with its picture or film, and lets the player follow or remove it. Activate
 * keeps the message in `shown` and asks for its full form; SetData puts that into `data`, fills
 * the page and reports the message as read. Deactivate drops `data` but keeps `shown`, so the page
 * can open again without a parameter. `visit` changes at both ends, which tells late pictures from
 * those of the present message.
 */
#include "features/inbox/InboxMessagePage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/names/SubPageId.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "features/inbox/InboxRequests.h"
#include "services/images/ImageLoader.h"
#include "services/popups/ShowPopup.h"
#include "shell/notifications/MessageTarget.h"
#include "shell/pages/IPageNavigator.h"

namespace features::inbox {
namespace {
const Component::Known<InboxLinkHandler> links;
const Component::Known<InboxMessagePage> known;
const Action::Known follow("FollowButton", &InboxMessagePage::FollowButton),
    removal("AskToRemove", &InboxMessagePage::AskToRemove);
constexpr size_t longest = 20000;  // characters: nobody reads more, and laying it out would hold up the page
}  // namespace

void InboxLinkHandler::OnPointerClick(PointerEvent& event) {
  // The link is empty when there is none under the pointer.
  if (std::string link = Need<Text>()->LinkAt(event.place); !link.empty()) OpenWebPage(link);
}

void InboxMessagePage::OnCreate() {
  DefaultSubPage::OnCreate();
  removing.waits = {remove};
  // The message was the other player's, and an opening without a parameter would bring it back.
  IPlayer::Changed.Subscribe(this, [this] { shown.reset(); });
  if (!film) return;
  film->VideoPrepared.Subscribe(this, &InboxMessagePage::OnVideoPrepared);
  film->VideoLoadError.Subscribe(this, &InboxMessagePage::OnVideoLoadError);
}

void InboxMessagePage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  // Without a message in the parameter, the last one is shown again.
  if (const auto* message = param.Get<InboxItemData>()) shown = *message;
  if (!shown) return;
  ++visit;
  loadingContent->Forget();
  loadingContent->Ask(WhileAlive(this, [this] { Ask(); }));
}

void InboxMessagePage::Deactivate() {
  // Read before the base class gets its turn, so that it tells the state before this call. A page
  // that wasn't active has nothing to put away.
  bool wasActive = isActive;
  DefaultSubPage::Deactivate();
  if (!wasActive) return;
  ++visit;
  question.LetGo();
  data.reset();
  hinting.Stop();
  // Stopping the routine also skips its fading out, so the hint is hidden by hand.
  if (videoHint) videoHint->SetAlpha(0);
  if (fullSize) fullSize->Hide();
  if (film) film->ResourceRelease();
  if (contacts) contacts->SetActive(false);  // the next letter's are closed again
}

void InboxMessagePage::Ask() {
  question.Ask(InboxRequests::GetInboxById(shown->Id), [this](const ReqEvtArgs& answer) {
    auto full = ReadRecord<InboxFullItemDataWrapper>(answer.parsedContent);
    // A successful answer without the message itself is a failure too.
    if (!answer.IsSuccessResponse() || !full.Data) return loadingContent->Fail();
    SetData(full);
  });
}

void InboxMessagePage::SetData(const InboxFullItemDataWrapper& full) {
  data = full.Data;
  title->SetText(data->Title);
  // Only the first 80000 bytes are counted, which bounds the work for a huge message. A text of
  // 20001 one-byte characters loses the last one and gets the ellipsis.
  body->SetText(TextLength(data->Message.substr(0, 4 * longest)) > longest ? Substring(data->Message, 0, longest) + "…"
                                                                           : data->Message);
  date->SetText(DateOf(full.Time));
  button->Host()->SetActive(!data->ButtonHidden);
  if (contacts) contacts->SetActive(data->AudienceRange == "DIAMOND");
  if (auto* label = button->GetBelow<Text>(Inactive::Include))
    label->SetText(data->ButtonText.empty() ? Term("Continue") : data->ButtonText);
  remove->Host()->SetActive(data->Deletable);
  ShowHeader();
  loadingContent->Arrive();
  Analytic::Send({"mq_open_inbox_message", {{{"inboxId", full.TemplateId}}}});

  // It counts as read only now that its text is shown.
  NeedController<InboxController>()->MarkAsRead(*shown);
  // Must follow the controller's MarkAsRead, which lowers the count only for an unopened message.
  // Loading the same message again then doesn't lower it twice.
  shown->IsOpened = true;
  // `shown` is this page's own copy, so the list is told by the id.
  if (auto* page = GetInParents<InboxPage>())
    if (auto* list = page->GetBelow<InboxMainSubPage>()) list->MarkAsRead(shown->Id);
}

// ---- above the words

void InboxMessagePage::ShowHeader() {
  // The ending counts in capitals too, and a layout without a player has no films.
  bool isFilm = Lower(data->ImageUrl).ends_with(".mp4") && film;
  if (videoFrame) videoFrame->SetActive(false);
  if (noVideo) noVideo->SetActive(false);
  bool informs = data->Category == "SYSTEM" || data->Category == "EVENT" || data->Category == "QUIZ";
  // Stands in until the real picture has loaded, and stays if there is none or it fails.
  picture->SetPictureName(informs ? "messages/bell" : "messages/gift");
  ShowPicture(isFilm ? data->VideoPreviewImageUrl : data->ImageUrl);
  if (!isFilm) return;
  film->InitializeVideoPlayerManager();
  film->PrepareVideo(data->ImageUrl);
}

void InboxMessagePage::ShowPicture(const std::string& url) {
  if (url.empty()) return;
  ImageLoader::Load(this, url, [this, mine = visit](PicturePtr loaded) {
    // A picture that arrives after the page was left or opened anew belongs to another visit and
    // is dropped.
    if (loaded && mine == visit) picture->SetPicture(loaded);
  });
}

void InboxMessagePage::OnVideoPrepared() {
  // The film may be ready only after the player has left, when `data` is gone.
  if (!isActive || !data) return;
  if (videoFrame) videoFrame->SetActive(true);
  film->SetPlayerActive(true);
  film->CheckMusicState();
  if (videoHint && InboxController::Config().showTooltip) hinting = CoShowTooltip();
}

Routine InboxMessagePage::CoShowTooltip() {
  FadeTo(videoHint, 1, 0.2f);
  co_await Seconds(3);
  FadeTo(videoHint, 0, 0.3f);
}

void InboxMessagePage::OnVideoLoadError() {
  // An error that comes after leaving must not put the notice on the hidden page.
  if (noVideo) noVideo->SetActive(isActive);
}

// ---- below them

void InboxMessagePage::FollowButton() {
  if (!data || !shown) return;
  Analytic::Send({"mq_click_inbox_message_button", {{{"button_text", data->ButtonText}, {"inboxId", shown->Id}}}});
  auto* navigator = GetController<IPageNavigator>();
  // A message that leads nowhere takes the player back to the list.
  if (!FollowMessage(data->Action, data->Target) && navigator) navigator->TryActivateSubPage(SubPageId::InboxMain);
}

// ---- out of the mailbox

void InboxMessagePage::AskToRemove() {
  if (!data || !data->Deletable || !shown) return;
  // The id is kept from the moment of asking, because `shown` may change while the popup is open.
  ShowPopup(PopupData::Universal, "InboxRemoveTitle", "InboxRemoveText",
            {"InboxRemove", WhileAlive(this, [this, id = shown->Id] { Remove(id); })}, PopupButton{"Cancel"});
}

void InboxMessagePage::Remove(int id) {
  if (!shown || shown->Id != id) return;  // another player's by now
  removing.Ask(Quietly(InboxRequests::RemoveInboxes({id})), [this, id](const ReqEvtArgs& answer) {
    // With 404 the casino doesn't have the message any more, which is as good as removed.
    bool isGone = answer.IsSuccessResponse() || answer.statusCode == 404;
    if (!isGone) return void(ShowPopup(PopupData::Universal, "Error", "InboxNotRemoved", {"Close"}));
    if (auto* page = GetInParents<InboxPage>())
      if (auto* list = page->GetBelow<InboxMainSubPage>()) list->Remove(id);
    auto* navigator = GetController<IPageNavigator>();
    // The player may have opened another message meanwhile; only the page of the removed one is
    // left.
    if (isActive && shown && shown->Id == id && navigator) navigator->TryActivateSubPage(SubPageId::InboxMain);
  });
}

}  // namespace features::inbox
