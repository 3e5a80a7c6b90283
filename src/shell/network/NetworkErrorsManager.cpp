#include "shell/network/NetworkErrorsManager.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/Secrets.h"
#include "core/names/HttpStatusCode.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/base/LogMask.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/HiddenRecoveryManager.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/session/LogoutManager.h"

namespace shell {
namespace {

const Component::Known<NetworkErrorsManager> known;
}  // namespace

void NetworkErrorsManager::OnStart() {
  GameData::Instance().Init();  // the models hear an answer first
  if (auto* transport = GetController<INetworkTransportSystem>())
    transport->ResponseReceived.Subscribe(this, &NetworkErrorsManager::OnResponse);
}

void NetworkErrorsManager::OnResponse(const ReqEvtArgs& answer, const Request& request) {
  if (request->ignoreErrorHandler) return;
  if (answer.statusCode != 200 && answer.statusCode != 204) {
    std::string text = Masked(ForLog(answer.content));
    Analytic::Send({"mq_response_error_" + NameOf(static_cast<HttpStatusCode>(answer.statusCode)),
                    {{{"mq_error_text", text}, {"mq_request_sub_url", PathForLog(request->subUrl)}}}});
  }
  std::string_view marker;
  const ErrorReaction* reaction = ErrorReaction::FindIn(answer, &marker);
  if (!reaction) return;
  MQLogger::Log("The answer to " + request->ToString() + " holds " + std::string(marker));
  React(*reaction, answer);
}

void NetworkErrorsManager::React(const ErrorReaction& reaction, const ReqEvtArgs& answer) {
  switch (reaction.kind) {
    case ErrorReaction::Recover:
      if (auto* recovery = GetController<HiddenRecoveryManager>(); recovery && recovery->CheckHiddenRecover(answer))
        return;
      break;
    case ErrorReaction::Logout:
      // Answers that were under way together say the same: the player is told once.
      if (auto* session = GetController<LogoutManager>(); session && session->IsRunning()) return;
      LogOut();
      // Led out at once, and told without a question: those end with the player whom they were asked.
      OpenPage(PageId::GameSelector);
      return ShowError(reaction.text, false);
    case ErrorReaction::GameLocked:
      OnGameLocked.Raise();
      break;
    // Whoever listens explains it. Without a listener the player reads the common sentence.
    case ErrorReaction::TrialBetsEnd:
      if (OnTrialBetsEnd.HasSubscribers()) return OnTrialBetsEnd.Raise();
      break;
    case ErrorReaction::JackpotChanged:
    case ErrorReaction::JackpotMissing:
      if (JackpotChanged.HasSubscribers()) return JackpotChanged.Raise(reaction.kind == ErrorReaction::JackpotChanged);
      break;
    case ErrorReaction::NotEnoughMoney:
      return TellNotEnoughMoney();
    case ErrorReaction::Popup:
      break;
  }
  ShowError(reaction.text, reaction.openLobby);
}

void NetworkErrorsManager::LogOut() {
  if (auto* session = GetController<LogoutManager>()) session->Logout();
}

void NetworkErrorsManager::ShowError(const std::string& text, bool openLobby) {
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  std::string sentence = text + (openLobby ? " and leave" : "");
  Ref<Owner>& standing = told[sentence];
  if (standing) return;  // several answers say the same: he reads it once
  std::string translated = Localization::Instance().FindTranslation(text).value_or(text);
  IPopup* popup =
      popups->ShowErrorPopUp(translated, openLobby ? [] { OpenPage(PageId::GameSelector); } : std::function<void()>());
  standing = dynamic_cast<Owner*>(popup);
  WhenPopupGone(popup, WhileAlive(this, [this, sentence] { told.erase(sentence); }));
}

}  // namespace shell
