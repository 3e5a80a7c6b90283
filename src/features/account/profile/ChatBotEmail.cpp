#include "api/requests/AccountRequests.h"
#include "engine/base/Text.h"
#include "features/account/ProfileRequests.h"
#include "features/account/profile/ProfilePage.h"
#include "features/account/signin/AuthorizationProxy.h"
#include "models/GameData.h"
#include "shell/popups/ReadyPopups.h"

namespace features::account {
namespace {

// Where the assistant of the support writes to the player: an address, then the code that came there. "rows": what the
// form stands in for; "done": a sentence.
class ChatBotEmail : public Component {
 public:
  void OnCreate() override {
    confirm.waits = register_.waits = {next, cancel};
    open->Clicked.Subscribe(this, [this] {
      done->SetActive(false);
      Show(email);
    });
    cancel->Clicked.Subscribe(this, [this] { Show({}); });
    next->Clicked.Subscribe(this, &ChatBotEmail::Go);
    page->PartButtonClicked.Subscribe(this, [this](int) {
      done->SetActive(false);
      if (asked) Show({});
    });
    IPlayer::Changed.Subscribe(this, [this] {
      done->SetActive(false);
      Show({});
    });
  }

 private:
  // The field that is asked for now, or nothing: then the account shows again.
  void Show(const Ref<ValidatedField>& field) {
    register_.LetGo();
    confirm.LetGo();
    if (field) field->ResetField();
    if (field && field == email) email->Field()->SetText(GetModel<ProfileModel>()->ProfileData.Email);
    asked = field;
    form->SetActive(field != nullptr);
    rows->SetActive(field == nullptr);
    email->Host()->SetActive(field == email);
    code->Host()->SetActive(field == code);
    next->Host()->NeedChild("Label")->Need<Text>()->SetTerm(field == code ? "ChatBotConfirm" : "SignInGetCode");
  }

  void Go() {
    if (!asked || !asked->Check()) return;
    auto tell = [field = asked, wrong = asked == email ? "ProfileView3" : "ProfileView4"](const ReqEvtArgs& answer) {
      if (const std::string why = Why(answer, wrong); why != wrong) field->ShowErrorText(why);
      else shell::ShowErrorPopup(wrong);
    };
    if (asked == email) {
      register_.Ask(Own(ProfileRequests::RegisterChatBotEmail(email->Value())), [this, tell](const ReqEvtArgs& answer) {
        if (answer.IsSuccessResponse()) Show(code);
        else tell(answer);
      });
    } else {
      confirm.Ask(Own(ProfileRequests::ConfirmChatBotEmail(Trim(code->Value()))),
                  [this, tell](const ReqEvtArgs& answer) {
                    if (!answer.IsSuccessResponse()) return tell(answer);
                    Show({});
                    done->SetActive(true);
                    Ask(AccountRequests::GetProfile());
                  });
    }
  }
  // `wrong`: what he has typed won't do, unless the casino says otherwise or has failed.
  static std::string Why(const ReqEvtArgs& answer, const char* wrong) {
    const Refusal why = ReadRefusal(answer);
    if (why.error == ServerError::SECURITY_LIMIT_REACHED) return "SignInTooOften";
    if (why.error == ServerError::CODE_EXPIRED) return "RegisterCodeGone";
    return why.term == "SomethingGoesWrong" && !why.hasFailed ? wrong : why.term;
  }
  static Request Own(Request request) {  // what is wrong is told here
    request->isQuiet = true;
    return request;
  }

  Question register_{this}, confirm{this};
  Ref<ProfilePage> page = field("page");
  Ref<Object> rows = field("rows"), form = field("form"), done = field("done");
  Ref<Button> open = field("open"), next = field("next"), cancel = field("cancel");
  Ref<ValidatedField> email = field("email"), code = field("code"), asked;
};

const Component::Known<ChatBotEmail> known;

}  // namespace
}  // namespace features::account
