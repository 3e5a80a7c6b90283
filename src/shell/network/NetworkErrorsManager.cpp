#include "shell/network/NetworkErrorsManager.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/MaskSecrets.h"
#include "core/names/HttpStatusCode.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/base/LogMask.h"
#include "models/GameData.h"
#include "services/popups/IPopupManager.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/HiddenRecoveryManager.h"
#include "shell/network/TellError.h"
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
  // Requests made quietly handle their errors themselves.
  if (request->ignoreErrorHandler || answer.statusCode < 100 || answer.statusCode > 499) return;
  if (answer.statusCode != 200 && answer.statusCode != 204) {
    std::string text = Masked(ForLog(answer.content));
    Analytic::Send({"mq_response_error_" + NameOf(static_cast<HttpStatusCode>(answer.statusCode)),
                    {{{"mq_error_text", text}, {"mq_request_sub_url", PathForLog(request->subUrl)}}}});
  }
  std::string_view marker;
  const ErrorReaction* reaction = ErrorReaction::Find(answer, &marker);
  bool isTold = request->isQuiet || request->tellsRefusal;  // by the code that asked; but signing out is only done here
  if (!reaction || (isTold && reaction->kind != ErrorReaction::Logout)) return;
  MQLogger::Log("The answer to " + request->ToString() + " holds " + std::string(marker));
  React(*reaction, answer, request);
}

void NetworkErrorsManager::React(const ErrorReaction& reaction, const ReqEvtArgs& answer, const Request& request) {
  if (reaction.ownPopup) return reaction.ownPopup();
  switch (reaction.kind) {
    case ErrorReaction::Recover:
      if (auto* recovery = GetController<HiddenRecoveryManager>(); recovery && recovery->CheckHiddenRecover(answer))
        return;
      break;
    case ErrorReaction::Logout:
      // Answers that were under way together say the same: the player is told once.
      if (auto* session = GetController<LogoutManager>(); session && session->IsRunning()) return;
      LogOut();
      OpenPageAnyway(PageId::GameSelector);
      // He reads it as the guest that he is in a moment.
      if (auto* popups = GetController<IPopupManager>()) popups->ShowErrorPopUp(reaction.Sentence())->shownTo = -1;
      return;
    case ErrorReaction::GameLocked:
      GameLocked.Raise();
      break;
    // The game explains it; if none listens, the player reads the common sentence.
    case ErrorReaction::TrialBetsEnd:
      if (TrialBetsEnded.HasSubscribers()) return TrialBetsEnded.Raise();
      break;
    case ErrorReaction::JackpotChanged:
    case ErrorReaction::JackpotMissing:
      if (JackpotChanged.HasSubscribers()) return JackpotChanged.Raise(reaction.kind == ErrorReaction::JackpotChanged);
      break;
    case ErrorReaction::Popup:
      break;
  }
  request->tellMore = TellError(reaction.Sentence(), reaction.openLobby);
}

void NetworkErrorsManager::LogOut() {
  if (auto* session = GetController<LogoutManager>()) session->Logout();
}

}  // namespace shell
