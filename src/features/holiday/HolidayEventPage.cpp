/*
 * Fills the season's page from three requests and sends the player's wish. Activate starts the
 * loading, which calls Ask; Take passes each successful answer to its reader, which writes into
 * the shared model, and the last one leads to Show. A wish goes from AskToSend through a popup to
 * SendLetter and OnSent, which puts it into the model and draws the page again.
 */
#include "features/holiday/HolidayEventPage.h"

#include "core/Analytic.h"
#include "engine/ui/Action.h"
#include "features/holiday/HolidayRequests.h"
#include "services/popups/ShowPopup.h"
#include "shell/notifications/MessageTarget.h"

namespace features::holiday {
namespace {

const Component::Known<HolidayEventPage> known;
const Action::Known send("AskToSend", &HolidayEventPage::AskToSend), watch("Watch", &HolidayEventPage::Watch),
    rules("ToggleRules", &HolidayEventPage::ToggleRules), link("OpenRulesLink", &HolidayEventPage::OpenRulesLink);

void ReadData(HolidayEventModel& model, const Json& body) {
  model.letter = body["message"].Text();
  model.url = body["url"].Text();
  model.isFinal = body["finished"].Bool();
}
void ReadRules(HolidayEventModel& model, const Json& body) {
  model.rulesText = body["rule"].Text();
  model.rulesTitle = body["title"].Text();
  model.date = body["date_text"].Text();
}
void ReadText(HolidayEventModel& model, const Json& body) {
  model.mainText = body["text"].Text();
  model.buttonText = body["button_text"].Text();
  model.rulesUrl = body["url"].Text();
}

// For texts that a layout may leave out.
void Put(Text* text, const std::string& value) {
  if (text) text->SetText(value);
}

}  // namespace

void HolidayEventPage::OnCreate() {
  DefaultPage::OnCreate();
  sending.waits = {send};
  input->Changed.Subscribe(this, [this](const std::string& text) { send->SetInteractable(!text.empty()); });
  IPlayer::Changed.Subscribe(this, [this] {
    // The wish and the film belong to the player who has left.
    model = {};
    input->SetText("");
  });
}

void HolidayEventPage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  if (rules) rules->SetActive(false);
  loadingContent->Ask(WhileAlive(this, [this] { Ask(); }));
}

void HolidayEventPage::Deactivate() {
  // An answer to an earlier visit would otherwise lower the `missing` of the next one.
  for (Question& each : asking) each.LetGo();
  DefaultPage::Deactivate();
}

void HolidayEventPage::Ask() {
  // Set before the questions go out, because their answers count it down: 3, 2, 1, 0. A new try
  // starts from 3 again.
  missing = 3;
  asking[0].Ask(HolidayRequests::GetHolidayEventInfo(), [this](const ReqEvtArgs& answer) { Take(answer, ReadData); });
  asking[1].Ask(HolidayRequests::GetHolidayEventRules(), [this](const ReqEvtArgs& answer) { Take(answer, ReadRules); });
  asking[2].Ask(HolidayRequests::GetHolidayEventText(), [this](const ReqEvtArgs& answer) { Take(answer, ReadText); });
}

void HolidayEventPage::Take(const ReqEvtArgs& answer, void (*read)(HolidayEventModel&, const Json&)) {
  // A failed answer isn't counted, so `missing` stays above zero and the page isn't drawn half
  // filled.
  if (!answer.IsSuccessResponse()) return loadingContent->Fail();
  read(model, answer.parsedContent);
  if (--missing > 0) return;
  Show();
  loadingContent->Arrive();
  Analytic::Send({"mq_holiday_event_page_opened"});
}

void HolidayEventPage::Show() {
  // A wish that was sent takes the place of the input and its button, so only one can be written.
  bool hasLetter = !model.letter.empty();
  if (write) write->SetActive(!model.isFinal);
  if (final) final->SetActive(model.isFinal);
  Put(mainText, model.mainText);
  Put(finalText, model.mainText);
  Put(date, model.date);
  Put(letter, model.letter);
  letter->Host()->SetActive(hasLetter);
  input->Host()->SetActive(!hasLetter);
  send->Host()->SetActive(!hasLetter);
  // Changed tells of edits; this covers the text that is there already, or its absence.
  send->SetInteractable(!input->GetText().empty());
  // An empty text from the casino leaves the label as it is.
  if (!model.buttonText.empty()) Put(send->GetBelow<Text>(Inactive::Include), model.buttonText);
  watch->Host()->SetActive(!model.url.empty());
  // With the casino's own words once the event is over.
  auto* watchLabel = watch->GetBelow<Text>(Inactive::Include);
  if (model.isFinal && !model.buttonText.empty()) Put(watchLabel, model.buttonText);
  else if (watchLabel) watchLabel->SetTerm("HolidayEventWatch");
  Put(rulesTitle, model.rulesTitle);
  Put(rulesText, model.rulesText);
  if (rulesLink) rulesLink->Host()->SetActive(!model.rulesUrl.empty());
}

// ---- the wish

void HolidayEventPage::AskToSend() {
  // Copied before the popup opens: what is sent is the text that the player was asked about.
  std::string wish = input->GetText();
  if (wish.empty()) return;
  ShowPopup(PopupData::Universal, "HolidayEventPopupTitle", "HolidayEventPopupBody",
            {"HolidayEventButtonName_03", WhileAlive(this, [this, wish] { SendLetter(wish); })}, PopupButton{"Cancel"});
}

void HolidayEventPage::SendLetter(const std::string& wish) {
  auto answered = [this, wish](const ReqEvtArgs& answer) { OnSent(wish, answer.IsSuccessResponse()); };
  // Here the casino's stored message is the proof: the wish counts as sent only if the two are
  // exactly equal.
  auto found = [this, wish](const ReqEvtArgs& answer) { OnSent(wish, answer.parsedContent["message"].Text() == wish); };
  sending.Send(HolidayRequests::SaveHolidayEvent(wish), answered, HolidayRequests::GetHolidayEventInfo(), found);
}

void HolidayEventPage::OnSent(const std::string& wish, bool succeeded) {
  if (!succeeded) {
    ShowPopup(PopupData::Universal, "Attention", "HolidayEventNotSent", {"Close"});
    return;
  }
  // Shown from the player's own text, without waiting for the casino to repeat it.
  model.letter = wish;
  Show();
  // While answers are missing, asking[0] may still carry one of the three that Take counts, so it
  // isn't used for this.
  if (missing == 0)
    asking[0].Ask(Quietly(HolidayRequests::GetHolidayEventInfo()), [this](const ReqEvtArgs& answer) {
      // ReadData overwrites the letter as well, so an answer without one would bring the input
      // back. A failure changes nothing on the page.
      if (!answer.IsSuccessResponse() || answer.parsedContent["message"].Text().empty()) return;
      ReadData(model, answer.parsedContent);  // there may be a film for him now
      Show();
    });
  Analytic::Send({"mq_holiday_event_letter_sent"});
}

// ---- ways out

void HolidayEventPage::Watch() {
  // Counted only when the page did open.
  if (OpenWebPage(model.url)) Analytic::Send({"mq_holiday_event_watch_video"});
}

void HolidayEventPage::ToggleRules() {
  if (rules) rules->SetActive(!rules->IsActive());
}

void HolidayEventPage::OpenRulesLink() { OpenWebPage(model.rulesUrl); }

}  // namespace features::holiday
